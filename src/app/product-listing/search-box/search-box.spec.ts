/*
 * Opens and closes the search box through its buttons and records the texts that it emits.
 */
import { TestBed } from '@angular/core/testing';
import { startStore } from '../../../testing/store-test-bed';
import { SearchBox } from './search-box';

it('ends a search when it is closed, and leaves the list alone where there was none', async () => {
  startStore();
  const fixture = TestBed.createComponent(SearchBox);
  const searched: string[] = [];
  fixture.componentInstance.setSearchValue.subscribe((text) => searched.push(text));
  const press = async (name: string) => {
    // The buttons depend on signals, so the view has to settle before the query and again after
    // the click.
    await fixture.whenStable();
    fixture.nativeElement.querySelector(`button[aria-label="${name}"]`).click();
    await fixture.whenStable();
  };
  await press('catalog.search.area-label');
  await press('product-listing.end-search');
  expect(searched).toEqual([]);
  // Now the page has a search to end, so closing emits the empty text.
  fixture.componentRef.setInput('model', 'lager');
  await press('product-listing.end-search');
  expect(searched).toEqual(['']);
});
