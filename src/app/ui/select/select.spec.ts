/*
 * Drives the select through a host with a form control: by keys, after a reload of the list, and
 * by the device's own picker. `open` comes first in each test, as it creates the fixture, host and
 * element that `press` and `shownText` read.
 */
import { Component, signal } from '@angular/core';
import { ComponentFixture, TestBed } from '@angular/core/testing';
import { FormControl, ReactiveFormsModule } from '@angular/forms';
import { SelectComponent } from './select';

const depots = ['North', 'South', 'Seaside'].map((name, index) => ({ name, value: `d-${index}` }));

@Component({
  imports: [ReactiveFormsModule, SelectComponent],
  template: `
    <kav-select
      label="Depot"
      [formControl]="depot"
      [items]="depots()"
      (optSelect)="chosen.push($event.name)"
    />
  `,
})
class Host {
  readonly depots = signal(depots);
  readonly depot = new FormControl<(typeof depots)[number] | null>(null);
  readonly chosen: string[] = [];
}

describe('SelectComponent', () => {
  let fixture: ComponentFixture<Host>;
  let host: Host;
  let element: HTMLElement;

  async function open(): Promise<void> {
    fixture = TestBed.createComponent(Host);
    host = fixture.componentInstance;
    element = fixture.nativeElement as HTMLElement;
    await fixture.whenStable();
  }

  async function press(...keys: string[]): Promise<void> {
    const field = element.querySelector<HTMLElement>('[role=combobox]');
    for (const key of keys) {
      // The key manager goes by `keyCode`, which a made-up event leaves at 0 unless it is given.
      // The component itself reads `key`, which is enough for Escape.
      const codes: Record<string, number> = { ArrowDown: 40, ArrowUp: 38, End: 35 };
      // Enter presses the button, as browsers do.
      if (key === 'Enter') field?.click();
      else field?.dispatchEvent(new KeyboardEvent('keydown', { key, keyCode: codes[key], bubbles: true }));
      await fixture.whenStable();
    }
  }

  const shownText = () => element.querySelector('.select__text')?.textContent?.trim();

  it('is worked by the keyboard alone', async () => {
    await open();
    // Nothing is chosen yet, so the list opens at -1. Two arrows lead to 0 and then 1, and the
    // second Enter, a click with `detail` 0, takes South.
    await press('Enter', 'ArrowDown', 'ArrowDown', 'Enter');
    expect(host.depot.value).toBe(depots[1]);
    expect(shownText()).toBe('South');

    const escapes = vi.fn();
    window.addEventListener('keydown', escapes);
    // The arrow opens the list again at South and End moves on to Seaside, but Escape closes it
    // without choosing.
    await press('ArrowDown', 'End', 'Escape');
    window.removeEventListener('keydown', escapes);
    expect(element.querySelector('[role=listbox]')).toBeNull();
    expect(escapes.mock.calls.map(([event]) => (event as KeyboardEvent).key)).not.toContain('Escape');
    expect(host.chosen).toEqual(['South']);
  });

  it('marks the chosen record also after the list was loaded anew', async () => {
    await open();
    host.depot.setValue(depots[2] ?? null);
    // The copies are new objects, so it takes the equal `value`, `d-2`, to match the chosen
    // record.
    host.depots.set(depots.map((depot) => ({ ...depot })));
    await press('Enter');
    expect(element.querySelector('[aria-selected=true]')?.textContent?.trim()).toBe('Seaside');
  });

  it('leaves the choice to the own picker of small touch devices', async () => {
    // Touch and width are read once, when the component is created, so the stubs stand before
    // `open` and may go right after it.
    vi.stubGlobal('ontouchstart', null);
    vi.stubGlobal('innerWidth', 400);
    await open();
    vi.unstubAllGlobals();
    const picker = element.querySelector('select');
    expect(picker?.selectedOptions[0]?.textContent).toBe('');
    // The picker's values are places in the list: '0' is North.
    if (picker) picker.value = '0';
    picker?.dispatchEvent(new Event('change'));
    await fixture.whenStable();
    expect(host.depot.value).toBe(depots[0]);
  });
});
