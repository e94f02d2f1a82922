/*
 * Presses an arrow key on the open tab and expects both the selection and the focus to move, in
 * either writing direction.
 */
import { TestBed } from '@angular/core/testing';
import { Tabs } from './tabs';

// From place 0 of three, a step of -1 gives (0 - 1 + 3) % 3 = 2, Cancelled. From right to left,
// ArrowRight is such a step.
it.each([
  ['ltr', 'ArrowRight', 'Delivered'],
  ['ltr', 'ArrowLeft', 'Cancelled'],
  ['rtl', 'ArrowRight', 'Cancelled'],
])('goes through the tabs as the eye does: %s, %s', async (direction, key, expected) => {
  const fixture = TestBed.createComponent(Tabs);
  const page: HTMLElement = fixture.nativeElement;
  page.style.direction = direction;
  const tabs = ['Open', 'Delivered', 'Cancelled'].map((title) => ({ id: title, title }));
  fixture.componentRef.setInput('label', 'Orders');
  fixture.componentRef.setInput('tabs', tabs);
  fixture.componentRef.setInput('selected', 'Open');
  await fixture.whenStable();

  page.querySelector('[aria-selected=true]')?.dispatchEvent(new KeyboardEvent('keydown', { key }));
  await fixture.whenStable();
  expect(page.querySelector('[aria-selected=true]')?.textContent?.trim()).toBe(expected);
  expect(document.activeElement?.textContent?.trim()).toBe(expected);
});
