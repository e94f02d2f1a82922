import { signal } from '@angular/core';
import { TestBed } from '@angular/core/testing';
import { isPast } from './is-past';

const days = 24 * 60 * 60 * 1000;

describe('isPast', () => {
  beforeEach(() => void vi.useFakeTimers({ now: Date.parse('2027-01-01T00:00:00Z') }));
  afterEach(() => void vi.useRealTimers());

  it('turns at the very moment, also one that no single timer reaches, and follows another moment', () => {
    const moment = signal<string | undefined>('2027-02-10T00:00:00Z');
    const past = TestBed.runInInjectionContext(() => isPast(moment));
    TestBed.tick();
    vi.advanceTimersByTime(39 * days);
    expect(past()).toBe(false);
    vi.advanceTimersByTime(days);
    expect(past()).toBe(true);
    moment.set('2027-02-12T00:00:00Z');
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
    vi.setSystemTime('2027-01-01T08:00:00Z');
    vi.advanceTimersByTime(60_000);
    expect(past()).toBe(true);
  });
});
