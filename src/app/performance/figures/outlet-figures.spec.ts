import { TestBed } from '@angular/core/testing';
import { startStore } from '../../../testing/store-test-bed';
import { OutletFigures } from './outlet-figures';

it('counts nothing in a group that the server leaves empty', () => {
  const { http } = startStore(OutletFigures);
  const figures = TestBed.inject(OutletFigures);
  figures.read(() => ({ fromDate: new Date(0), toDate: new Date(1) }));
  http
    .expectOne(({ url }) => url.endsWith('/orders/statistics/extended'))
    .flush({ totalOrderStatistics: { totalOrderCount: 8 }, creditNoteOrderStatistics: {} });
  expect([figures.countOf('total'), figures.countOf('credit-note'), figures.shareOf('credit-note')]).toEqual([
    8, 0, 0,
  ]);
  expect(figures.of('credit-note')).toMatchObject({ totalAmount: 0, brandGroupItems: [], productItems: [] });
});
