/*
 * Checks that isPast turns true at its moment, follows a changed moment and recovers after a
 * sleep. Faked time drives its timers, and TestBed.tick runs the effect that starts them.
 */
import { signal } from '@angular/core';
import { TestBed } from '@angular/core/testing';
import { isPast } from './is-past';

const minutes = 60 * 1000;

describe('isPast', () => {
  beforeEach(() => void vi.useFakeTimers({ now: Date.parse('2027-01-01T00:00:00Z') }));
  afterEach(() => void vi.useRealTimers());

  it('turns at the very moment, and follows another moment', () => {
    const moment = signal<string | undefined>('2027-01-01T00:40:00Z');
    const past = TestBed.runInInjectionContext(() => isPast(moment));
    TestBed.tick();
    // The wait is made of timers of ten seconds at most, the last of which ends exactly at the
    // moment, so one millisecond earlier it is still false.
    vi.advanceTimersByTime(40 * minutes - 1);
    expect(past()).toBe(false);
    vi.advanceTimersByTime(1);
    expect(past()).toBe(true);
    moment.set('2027-01-01T00:50:00Z');
    TestBed.tick();
    expect(past()).toBe(false);
    moment.set(undefined);
    TestBed.tick();
    expect(past()).toBe(true);
  });

  it('turns soon after the device has slept through the moment', () => {
    const past = TestBed.runInInjectionContext(() => isPast(() => '2027-01-01T02:00:00Z'));
    TestBed.tick();
    vi.advanceTimersByTime(1000);
    // This moves the clock without firing timers, as a sleep does. The pending timer has nine
    // seconds left, and then finds the moment passed.
    vi.setSystemTime('2027-01-01T08:00:00Z');
    vi.advanceTimersByTime(10_000);
    expect(past()).toBe(true);
  });
});
