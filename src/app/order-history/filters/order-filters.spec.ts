/*
 * Plays through the filter dialog: open it, clear it, let the criteria be renewed from outside,
 * then apply. The choice made in the dialog must outlast the renewal, and the output must fire
 * just once, at the end.
 */
import { TestBed } from '@angular/core/testing';
import { startStore } from '../../../testing/store-test-bed';
import type { FilterChoice, PeriodCriteria } from './filter-choice';
import { OrderFilters } from './order-filters';

interface Criteria extends PeriodCriteria {
  status: string;
}

const status: FilterChoice<Criteria> = {
  title: 'status',
  items: [],
  read: (criteria) => criteria.status,
  write: (criteria, value) => ({ ...criteria, status: String(value) }),
};

it('keeps what is being chosen while the list below renews itself', async () => {
  startStore();
  const usual: Criteria = { startDate: '2026-12-01T00:00:00', endDate: '2026-12-24T00:00:00', status: '' };
  const fixture = TestBed.createComponent(OrderFilters<Criteria>);
  fixture.componentRef.setInput('defaults', usual);
  fixture.componentRef.setInput('choices', [status]);
  fixture.componentRef.setInput('criteria', { ...usual, status: 'Delivered' });
  const changed = vi.fn();
  fixture.componentInstance.changed.subscribe(changed);
  const press = async (text: string) => {
    // Waiting before the click lets new inputs render first; waiting after it lets the dialog
    // catch up.
    await fixture.whenStable();
    const buttons = [...(fixture.nativeElement as HTMLElement).querySelectorAll('button')];
    buttons.find((button) => button.textContent.includes(text))?.click();
    await fixture.whenStable();
  };
  await press('filter');
  await press('clear-all');
  // An equal but new object counts as a change of the input, which would bring 'Delivered' back if
  // the pending choice followed the criteria while the dialog is open.
  fixture.componentRef.setInput('criteria', { ...usual, status: 'Delivered' });
  await press('apply');
  expect(changed).toHaveBeenCalledExactlyOnceWith(usual);
});
