/*
 * Clicks through the selection modal and checks the selection that it passes to ModalService. The
 * cases cover single and multiple choice, and the difference between a wide and a narrow screen,
 * where a reset alone does not answer yet.
 */
import { TestBed } from '@angular/core/testing';
import { ModalService } from '#app/ui/modals/modal-service';
import { startStore } from '../../../../testing/store-test-bed';
import type { FilterOptionList } from '../types';
import { SelectionModal } from './selection-modal';

const sorting: FilterOptionList = {
  filterType: 'Sort by',
  filters: [
    { label: 'Cheap first', code: 'asc' },
    { label: 'Dear first', code: 'desc' },
  ],
  isMultiselect: false,
  activeFilter: [],
};
const packages = ['Can', 'Keg'].map((value) => ({
  groupLabel: 'Package type',
  label: value,
  value,
  count: 1,
}));
const packaging: FilterOptionList = {
  filterType: 'Package type',
  filters: packages,
  isMultiselect: true,
  activeFilter: [],
};
/**
 * No translations are loaded, so the buttons show their keys, and the clicks below look for those.
 */
const [apply, reset] = ['shared.filters.apply', 'shared.filters.reset'];

// The columns are the name, the list, whether the screen is narrow, the texts to click in turn and
// the expected selection. An empty array means that the choice was emptied, undefined that no
// selection was passed on. Several choices keep the order of the clicks, hence the reversed
// packages for Keg and then Can.
it.each<[string, FilterOptionList, boolean, string[], unknown]>([
  ['one of two', sorting, false, ['Cheap first', 'Dear first', apply], [sorting.filters[1]]],
  ['none after a second click', sorting, false, ['Dear first', 'Dear first', apply], []],
  ['several', packaging, false, ['Keg', 'Can', apply], [...packages].reverse()],
  ['none at once, on a wide screen', packaging, false, ['Keg', reset], []],
  ['nothing yet, on a narrow one', packaging, true, ['Keg', reset], undefined],
  ['nothing while nothing was touched there', packaging, true, [apply], undefined],
  [
    'nothing while the choice is as it was',
    { ...sorting, activeFilter: sorting.filters.slice(1) },
    true,
    [apply],
    undefined,
  ],
  ['none after all was taken back there', packaging, true, ['Keg', 'Keg', apply], []],
])('answers %s', async (_, list, isNarrow, clicks, selectedFilter) => {
  const toggleModal = vi.fn();
  startStore({
    provide: ModalService,
    useValue: { toggleModal },
  });
  const fixture = TestBed.createComponent(SelectionModal);
  fixture.componentRef.setInput('list', list);
  fixture.componentRef.setInput('isNarrow', isNarrow);
  await fixture.whenStable();
  for (const text of clicks) {
    const controls = [
      ...(fixture.nativeElement as HTMLElement).querySelectorAll<HTMLElement>('button, label'),
    ];
    // Controls are looked up anew for each click, because the one before may have redrawn them.
    controls.find((control) => control.textContent.trim() === text)?.click();
    await fixture.whenStable();
  }
  // The selection travels in the third argument. The result is undefined both without a call and
  // with a call that carries no selection.
  expect(toggleModal.mock.lastCall?.[2]?.selectedFilter).toEqual(selectedFilter);
});
