/*
 * Drives a PageRead with replies that the tests send by hand, so that they can come late, fail or
 * stay away. Each request adds a Subject to a list, and its place there tells which request is
 * answered.
 */
import { TestBed } from '@angular/core/testing';
import { Subject } from 'rxjs';
import { PageRead } from './page-read';

it('shows the answer to its latest question, and none of an earlier one after a failure', () => {
  const replies: Subject<string>[] = [];
  const read = TestBed.runInInjectionContext(
    () =>
      new PageRead(() => {
        const reply = new Subject<string>();
        replies.push(reply);
        return reply;
      }),
  );
  const shown = () => [read.answer(), read.hasFailed()];
  read.load();
  read.load();
  // The second load() has unsubscribed from the first request, so nobody hears this.
  replies[0]?.next('too late');
  expect(shown()).toEqual([null, false]);
  replies[1]?.next('January');
  // Unlike restart(), load() lets "January" stand while it waits.
  read.load();
  expect(shown()).toEqual(['January', false]);
  replies[2]?.error(new Error('offline'));
  expect(shown()).toEqual([null, true]);
  read.load();
  replies[3]?.next('February');
  expect(shown()).toEqual(['February', false]);
  read.restart();
  expect(shown()).toEqual([null, false]);
});

it('reads its answer anew when it has stood for long, and keeps it where none comes', () => {
  vi.useFakeTimers();
  const replies: Subject<string>[] = [];
  const ask = () => {
    const reply = new Subject<string>();
    replies.push(reply);
    return reply;
  };
  const read = TestBed.runInInjectionContext(() => new PageRead(ask));
  const reply = (answer: string) => {
    replies.at(-1)?.next(answer);
    // renew() does nothing while the request before it is open, so a reply has to complete as
    // well.
    replies.at(-1)?.complete();
  };
  read.load();
  reply('yesterday');
  vi.advanceTimersByTime(600_000);
  replies.at(-1)?.error(new Error('offline'));
  // Two requests: the one of load() and one renewal, whose failure is swallowed.
  expect([replies.length, read.answer(), read.hasFailed()]).toEqual([2, 'yesterday', false]);
  vi.advanceTimersByTime(600_000);
  reply('today');
  expect(read.answer()).toBe('today');
  vi.useRealTimers();
});
