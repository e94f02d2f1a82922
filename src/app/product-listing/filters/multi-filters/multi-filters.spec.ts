/*
 * Drives the dialog through its rendered page: a stubbed catalog service supplies the tree and the
 * types, clicks go to controls found by their text, and the emitted filter is compared. Each test
 * opens a fresh dialog, with or without a filter already in the store. Further cases cover answers
 * that arrive late and a failed load.
 */
import { ComponentFixture, TestBed } from '@angular/core/testing';
import { of, Subject, throwError } from 'rxjs';
import type { Category, ProductTypeCount } from '#app/api/catalog/types';
import { catalogApplyMultiFilter, CatalogService, type MultiFilter } from '#app/catalog/index';
import { startStore } from '../../../../testing/store-test-bed';
import { MultiFilters } from './multi-filters';

/**
 * One id serves as code, name and title too, so a test can use the same word for a click and for
 * the expected filter.
 */
const category = (id: string, parentId?: string, childCategories: Category[] = []): Category => ({
  id,
  code: id,
  name: id,
  title: id,
  parentId,
  childCategories,
});
/**
 * "beer" has categories below it and so gets no types of its own; "water", "kegs" and "cans" are
 * leaves that do.
 */
const tree = [
  category('beer', undefined, [category('kegs', 'beer'), category('cans', 'beer')]),
  category('water'),
];
const types = (...labels: string[]): ProductTypeCount[] => labels.map((label) => ({ label, count: 2 }));
const [apply, clear] = ['shared.filters.apply', 'shared.advanced-filters.clear-filter'];

describe('MultiFilters', () => {
  let fixture: ComponentFixture<MultiFilters>;
  const getCategoryTree = vi.fn(() => of(tree));
  const getProductTypesByCategoryId = vi.fn((id: string) => of(types(`${id} 1`, `${id} 2`)));

  const page = () => fixture.nativeElement as HTMLElement;
  // A number at the end is cut off before comparing, so "kegs 2 2" is found as "kegs 2". Controls
  // without a matching text can be found by their label for screen readers.
  const control = (text: string) =>
    [...page().querySelectorAll<HTMLElement>('button, label')].find(
      (one) => one.textContent.replace(/\s+\d+\s*$/, '').trim() === text || one.ariaLabel === text,
    );
  // Waits after each click, because the next control may only appear once the dialog has rendered
  // again. A text that is not found is skipped without an error.
  async function click(...texts: string[]): Promise<void> {
    for (const text of texts) {
      control(text)?.click();
      await fixture.whenStable();
    }
  }
  // The filter must be in the store before the component is created, since the component reads it
  // only once.
  async function open(applied?: MultiFilter): Promise<void> {
    const { store } = startStore({
      provide: CatalogService,
      useValue: { getCategoryTree, getProductTypesByCategoryId },
    });
    if (applied) store.dispatch(catalogApplyMultiFilter(applied));
    fixture = TestBed.createComponent(MultiFilters);
    await fixture.whenStable();
  }

  // Each row holds a name, the filter applied before, the clicks and the part of the emitted
  // filter that matters.
  it.each<[string, MultiFilter | undefined, string[], Partial<MultiFilter>]>([
    ['a category as a whole', undefined, ['beer', apply], { categoryId: 'beer', selectedTypes: [] }],
    ['some of its types', undefined, ['beer', 'kegs', 'kegs 2', apply], { selectedTypes: ['kegs 2'] }],
    [
      'all of them, and what the maker sells itself',
      undefined,
      ['water', 'product-listing.filters.every-type', apply],
      { categoryId: 'water', selectedTypes: ['water 1', 'water 2'] },
    ],
    [
      'the category above after the way back',
      undefined,
      ['beer', 'kegs', 'kegs 1', 'shared.multi-filters.back-text', apply],
      { categoryId: 'beer', selectedTypes: [] },
    ],
    [
      'what was applied, with a change',
      { categoryId: 'cans', selectedTypes: ['cans 1'], isSoldByBrevanto: true },
      ['cans 2', apply],
      { categoryId: 'cans', selectedTypes: ['cans 1', 'cans 2'], isSoldByBrevanto: true },
    ],
    [
      'nothing after clearing',
      { categoryId: 'cans', selectedTypes: ['cans 1'], isSoldByBrevanto: true },
      [clear, apply],
      { categoryId: null, selectedTypes: [], isSoldByBrevanto: false },
    ],
    [
      'what is ticked after clearing, within the category that the dialog names',
      { categoryId: 'cans', selectedTypes: ['cans 1'], isSoldByBrevanto: false },
      [clear, 'cans 2', apply],
      { categoryId: 'cans', selectedTypes: ['cans 2'], isSoldByBrevanto: false },
    ],
  ])('applies %s', async (_, applied, clicks, expected) => {
    await open(applied);
    const emitted = vi.fn();
    // Subscribed before the clicks, as an output does not repeat earlier values.
    fixture.componentInstance.applyFilter.subscribe(emitted);
    await click(...clicks);
    expect(emitted).toHaveBeenCalledExactlyOnceWith(expect.objectContaining(expected));
  });

  it('follows the last click, whichever answer comes last', async () => {
    await open();
    const slow = new Subject<ProductTypeCount[]>();
    // "beer" is no leaf and asks for no types, so this one slow answer goes to "kegs"; "cans" gets
    // the usual stub again.
    getProductTypesByCategoryId.mockReturnValueOnce(slow);
    await click('beer', 'kegs', 'cans');
    // The answer for "kegs" arrives when "cans" is already shown and must change nothing.
    slow.next(types('kegs 1'));
    await fixture.whenStable();
    expect(page().querySelector('h2')?.textContent.trim()).toBe('cans');
    expect(page().textContent).not.toContain('kegs 1');
  });

  it('can be loaded again after a failure', async () => {
    // Only the first call fails, so the retry gets the tree.
    getCategoryTree.mockReturnValueOnce(throwError(() => new Error('offline')));
    await open();
    expect(control('beer')).toBeUndefined();
    await click('ui.try-again');
    expect(control('beer')).toBeDefined();
  });
});
