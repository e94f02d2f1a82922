/*
 * Types into a ListSearch under fake timers.
 */
import { TestBed } from '@angular/core/testing';
import { ListSearch } from './list-search';

it('finds what stands in the field after a pause, and nothing once it was cleared', () => {
  vi.useFakeTimers();
  const search = TestBed.runInInjectionContext(() => new ListSearch());
  search.control.setValue(' Bar');
  search.control.setValue(' Bar ٢ ');
  expect(search.text()).toBe('');
  vi.advanceTimersByTime(300);
  expect(search.text()).toBe('Bar ٢');
  search.control.setValue('Grand');
  search.clear();
  // clear() does not stop the pause that "Grand" began. When it ends, the field is read as it is
  // then: empty.
  vi.advanceTimersByTime(300);
  expect(search.text()).toBe('');
  vi.useRealTimers();
});
