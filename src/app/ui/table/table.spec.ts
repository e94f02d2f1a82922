/*
 * Renders the example table and checks its cells and its sorting, where the order has to travel
 * from the header button through the owner's `invoices` and back into the rows.
 */
import { TestBed } from '@angular/core/testing';
import { TableExample } from './table.example';

it('shows ready texts and templates, each cell with the name of its column', async () => {
  const fixture = TestBed.createComponent(TableExample);
  await fixture.whenStable();
  const page: HTMLElement = fixture.nativeElement;
  const cells = [...page.querySelectorAll<HTMLElement>('tbody tr:first-child td')];
  expect(cells.map((cell) => `${cell.dataset['label']}: ${cell.textContent?.trim()}`)).toEqual([
    'Invoice: INV-20718',
    'Date: 22/01/2027',
    'Amount: €612.40',
  ]);
  expect(cells[0]?.querySelector('a')).not.toBeNull();
});

it('leaves it to the owner of the rows to put them in order, first upwards, then downwards', async () => {
  const fixture = TestBed.createComponent(TableExample);
  await fixture.whenStable();
  const page: HTMLElement = fixture.nativeElement;
  const heads = page.querySelectorAll('th');
  // The first link is looked up after the wait, when the owner's new order is drawn.
  const press = async () => {
    heads[1]?.querySelector('button')?.click();
    await fixture.whenStable();
    return [heads[1]?.ariaSort, page.querySelector('tbody a')?.textContent];
  };
  // 15/01 comes before 22/01, so INV-20655 leads upwards. The second press on the same column
  // turns the order round.
  expect(await press()).toEqual(['ascending', 'INV-20655']);
  expect(await press()).toEqual(['descending', 'INV-20718']);
});
