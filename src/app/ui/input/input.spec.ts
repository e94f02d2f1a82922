/*
 * Binds the same text field to reactive controls and to a field of a signal form, and checks that
 * both behave alike. The tests find a field by its caption, type into it through a real `input`
 * event and read back the element, the form's value and its edited state. The last tests cover the
 * keys that a pattern refuses.
 */
import { Component, signal } from '@angular/core';
import { ComponentFixture, TestBed } from '@angular/core/testing';
import { FormControl, ReactiveFormsModule, Validators } from '@angular/forms';
import { form, FormField, required } from '@angular/forms/signals';
import { InputComponent } from './input';

@Component({
  imports: [FormField, InputComponent, ReactiveFormsModule],
  template: `
    <kav-input caption="Coupon" [formControl]="coupon" [isSubmitted]="isSubmitted()" />
    <kav-input caption="Depot" [formField]="fields.depot" [isSubmitted]="isSubmitted()" />
    <kav-input caption="Count" allowEnterOnlyByPattern pattern="^[0-9]{1,3}$" [formControl]="count" />
  `,
})
class Host {
  readonly coupon = new FormControl('', { nonNullable: true, validators: Validators.required });
  readonly count = new FormControl('12');
  readonly model = signal({ depot: '' });
  readonly fields = form(this.model, (path) => required(path.depot));
  /**
   * Handed to Coupon and Depot alone, so Count never shows an error here.
   */
  readonly isSubmitted = signal(false);
}

describe('InputComponent', () => {
  let fixture: ComponentFixture<Host>;
  let host: Host;

  beforeEach(async () => {
    fixture = TestBed.createComponent(Host);
    host = fixture.componentInstance;
    await fixture.whenStable();
  });

  function field(caption: string): HTMLInputElement {
    const labels = [...(fixture.nativeElement as HTMLElement).querySelectorAll('label')];
    // A label's `control` is the field it belongs to. The caption must match the whole text of the
    // label; without a match the result is undefined, despite the cast.
    return labels.find((label) => label.textContent === caption)?.control as HTMLInputElement;
  }

  async function type(caption: string, text: string): Promise<void> {
    field(caption).value = text;
    // Setting `value` from code fires no event, so the component would not hear of the text.
    field(caption).dispatchEvent(new Event('input'));
    await fixture.whenStable();
  }

  // Follows `aria-describedby` to the text it points to, as a screen reader does. Undefined as
  // long as the field has no description.
  const description = (caption: string) =>
    document.getElementById(field(caption).getAttribute('aria-describedby') ?? '')?.textContent?.trim();

  it.each(['Coupon', 'Depot'])(
    '%s says what is wrong once submitted, until it is mended',
    async (caption) => {
      // Writing the initial values into the fields must not count as an edit.
      expect([host.coupon.dirty, host.fields.depot().dirty()]).toEqual([false, false]);
      expect(description(caption)).toBeUndefined();
      host.isSubmitted.set(true);
      await fixture.whenStable();
      expect(description(caption)).toBe('shared.input.required');
      expect(field(caption).getAttribute('aria-invalid')).toBe('true');
      await type(caption, 'North');
      expect(description(caption)).toBeUndefined();
      // Only the form under test holds the text; the other one stays empty, hence `toContain`.
      expect([host.coupon.value, host.model().depot]).toContain('North');
    },
  );

  it('shows what the form makes of a typed text', async () => {
    // Without `emitEvent: false`, `setValue` would call this subscriber again without end.
    host.coupon.valueChanges.subscribe((text) =>
      host.coupon.setValue(text.toUpperCase().slice(0, 3), { emitEvent: false }),
    );
    await type('Coupon', 'abc');
    // The form makes "ABC" of this text too, the value that was rendered last. A binding would see
    // no change and leave "abcd" standing, so `writeValue` has to write to the element itself.
    await type('Coupon', 'abcd');
    expect(field('Coupon').value).toBe('ABC');
    expect(host.coupon.value).toBe('ABC');
  });

  it('counts a text that code has set as edited, unless the form has filled itself', () => {
    const told = vi.fn();
    host.coupon.valueChanges.subscribe(told);
    host.coupon.setValue('SUMMER', { emitEvent: false });
    expect(field('Coupon').value).toBe('SUMMER');
    expect([host.coupon.dirty, told.mock.calls.length]).toEqual([false, 0]);

    // This one emits before `setValue` returns. The accessor hears it and reports the value as a
    // change, which marks the control as edited, so nothing needs awaiting.
    host.coupon.setValue('WINTER');
    expect(field('Coupon').value).toBe('WINTER');
    expect(host.coupon.dirty).toBe(true);
  });

  // Count starts with "12": "3" makes it "123", which fits, while "a" makes it "12a", which does
  // not.
  it.each([
    ['3', true],
    ['a', false],
    ['Tab', true],
    ['Home', true],
  ])('with a pattern for up to three digits, key %s is let through: %s', (key, isAllowed) => {
    // `preventDefault` has no effect on an event that is not cancelable, and `defaultPrevented`
    // would stay false.
    const event = new KeyboardEvent('keydown', { key, cancelable: true });
    field('Count').dispatchEvent(event);
    expect(event.defaultPrevented).toBe(!isAllowed);
  });

  it('judges a key by the text that it would leave', async () => {
    await type('Count', '123');
    const press = () => {
      const event = new KeyboardEvent('keydown', { key: '4', cancelable: true });
      field('Count').dispatchEvent(event);
      return event.defaultPrevented;
    };
    // With the caret at the end the key would make "1234", one digit too many.
    expect(press()).toBe(true);
    // With all of the text selected the key replaces it and leaves "4", which fits.
    field('Count').select();
    expect(press()).toBe(false);
  });
});
