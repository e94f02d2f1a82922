import { Service } from '@angular/core';
import { takeUntilDestroyed } from '@angular/core/rxjs-interop';
import { BehaviorSubject } from 'rxjs';
import { StorageKey } from '#app/core/config/storage-key';
import { fromOtherTabs } from './other-tabs';

/**
 * Local storage with a stream for each key, which also hears of other tabs. Values are JSON here: keys that peers read
 * as plain text ("user_type", "rememberMe") are written with localStorage directly.
 */
@Service()
export class StorageService {
  private readonly streams = new Map<string, BehaviorSubject<unknown>>();

  constructor() {
    fromOtherTabs()
      .pipe(takeUntilDestroyed())
      .subscribe(({ key }) => key && this.streams.get(key)?.next(readJson(key as StorageKey)));
  }

  setItem<Value>(key: StorageKey, value: Value): BehaviorSubject<Value> {
    localStorage.setItem(key, JSON.stringify(value));
    const stream = this.streams.get(key);
    if (stream) stream.next(value);
    else this.streams.set(key, new BehaviorSubject<unknown>(value));
    return this.streams.get(key) as BehaviorSubject<Value>;
  }

  getItem<Value>(key: StorageKey): BehaviorSubject<Value | null> {
    const stream = this.streams.get(key) ?? new BehaviorSubject<unknown>(readJson(key));
    this.streams.set(key, stream);
    return stream as BehaviorSubject<Value | null>;
  }

  removeItem(key: StorageKey): void {
    localStorage.removeItem(key);
    this.streams.get(key)?.next(null);
  }
}

/** What a kept text says, or null: an older release or another program may have left none that can be read. */
export function parseKept<Value>(text: string | null | undefined): Value | null {
  try {
    return JSON.parse(text ?? 'null') as Value | null;
  } catch {
    return null;
  }
}

/** The usable entries of a kept list: those with this field, where one is named. Anything but a list has none. */
export const asList = <Item>(kept: unknown, field?: keyof Item): Item[] =>
  Array.isArray(kept)
    ? kept.filter((item: Item | null) => (field ? item?.[field] !== undefined : item !== null))
    : [];

/** The record under a key, or null when there is none. */
export const readJson = <Value>(key: StorageKey, storage = localStorage): Value | null =>
  parseKept(storage.getItem(key));

/** The record under a key, or null when there is none with this field, without which nobody can use it. */
export function readRecord<Value>(key: StorageKey, field: keyof Value): Value | null {
  const record = readJson<Value>(key);
  return record?.[field] === undefined ? null : record;
}

/** The list under a key; an empty one when there is none. */
export const readList = <Item>(key: StorageKey, storage = localStorage): Item[] =>
  asList(readJson(key, storage));

/** The list under a key; an empty one is stored when there is none. */
export function readJsonListOrCreate<Item>(key: StorageKey): Item[] {
  if (!readJson(key)) localStorage.setItem(key, '[]');
  return readList(key);
}
