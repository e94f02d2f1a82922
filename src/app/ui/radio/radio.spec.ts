/*
 * Puts two radios into a small host that keeps the choice in a signal, and clicks their labels as
 * a user would. The host can refuse a choice, and then has the radios show its signal again.
 */
import { Component, signal, viewChildren } from '@angular/core';
import { TestBed } from '@angular/core/testing';
import { RadioComponent } from './radio';

@Component({
  imports: [RadioComponent],
  template: `
    @for (day of ['Monday', 'Friday']; track day) {
      <label
        kavRadio
        name="day"
        [checked]="day === chosen()"
        (chosen)="choose(day)"
        (chosenAgain)="chosen.set('')"
        >{{ day }}</label
      >
    }
  `,
})
class Days {
  readonly chosen = signal('Monday');
  readonly radios = viewChildren(RadioComponent);
  isRefused = false;

  choose(day: string): void {
    // The refused click leaves `chosen` as it was, so no binding changes and Angular would not
    // untick the box. Each radio has to be set back by hand.
    if (this.isRefused) this.radios().forEach((radio) => radio.restore());
    else this.chosen.set(day);
  }
}

it('chooses one of its group, takes it back with a second click, and shows what holds after a refusal', async () => {
  const fixture = TestBed.createComponent(Days);
  const labels = () => [...(fixture.nativeElement as HTMLElement).querySelectorAll('label')];
  const press = async (day: string) => {
    await fixture.whenStable();
    labels()
      .find(({ textContent }) => textContent?.trim() === day)
      ?.click();
    await fixture.whenStable();
    // Reads what the browser has ticked, not what the signal says, since the two can differ after
    // a refusal.
    return labels().flatMap(({ control, textContent }) =>
      (control as HTMLInputElement).checked ? [textContent?.trim()] : [],
    );
  };

  expect(await press('Friday')).toEqual(['Friday']);
  fixture.componentInstance.isRefused = true;
  expect(await press('Monday')).toEqual(['Friday']);
  // A ticked radio sends a click but no change, so this goes past `choose` and its refusal and
  // empties the signal.
  expect(await press('Friday')).toEqual([]);
});
