/*
 * Drives the carousel through its inputs and one click, and reads the pressed chips from the page
 * after each step.
 */
import { TestBed } from '@angular/core/testing';
import { FiltersCarouselComponent } from './filters-carousel';

it('marks the checked chips, and a clicked one until the page answers', async () => {
  const fixture = TestBed.createComponent(FiltersCarouselComponent);
  const element = fixture.nativeElement as HTMLElement;
  // Two of them share the value "keg" under different names, so a comparison by value alone would
  // mark both.
  const [lager, keg, mixer] = [
    { name: 'type', value: 'lager', label: 'Lager' },
    { name: 'package', value: 'keg', label: 'Keg' },
    { name: 'type', value: 'keg', label: 'Keg fittings' },
  ];
  fixture.componentRef.setInput('carouselTileItems', [lager, keg, mixer]);
  const active = async () => {
    await fixture.whenStable();
    return [...element.querySelectorAll('[aria-pressed=true]')].map((chip) => chip.textContent?.trim());
  };

  expect(await active()).toEqual(['shared.filters.all']);
  fixture.componentRef.setInput('filtersChecked', [{ name: 'package', value: 'keg' }]);
  expect(await active()).toEqual(['Keg']);
  element.querySelector<HTMLElement>('[data-filter-name=Lager]')?.click();
  // The input still says Keg: the click has replaced the local copy only.
  expect(await active()).toEqual(['Lager']);
  // A new array makes the linked signal drop the clicked chip and take the input again.
  fixture.componentRef.setInput('filtersChecked', []);
  expect(await active()).toEqual(['shared.filters.all']);
});
