import { TestBed } from '@angular/core/testing';
import { LoaderService, PageLoader } from './loader-service';

it('covers what is only read for ten seconds, then says that it goes on, and uncovers nothing else', () => {
  vi.useFakeTimers();
  const [loader, requests] = [TestBed.inject(PageLoader), TestBed.inject(LoaderService)];
  let isCovered = false;
  loader.isLoading.subscribe((isLoading) => (isCovered = isLoading));
  const state = () => [isCovered, requests.lateRequests()];

  const short = loader.coverReading();
  expect(state()).toEqual([true, 0]);
  short.unsubscribe();
  expect(state()).toEqual([false, 0]);

  const long = loader.coverReading();
  vi.advanceTimersByTime(10_000);
  expect(state()).toEqual([false, 1]);
  // Its user has gone on, and places an order.
  loader.show();
  long.unsubscribe();
  expect(state()).toEqual([true, 0]);
  vi.useRealTimers();
});
