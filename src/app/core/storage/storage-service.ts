import { Service } from '@angular/core';
import { takeUntilDestroyed } from '@angular/core/rxjs-interop';
import { BehaviorSubject, fromEvent } from 'rxjs';
import { StorageKey } from '#app/core/config/storage-key';

/**
 * Local storage with a stream for each key, which also hears of other tabs. Values are JSON here: keys that peers read
 * as plain text ("user_type", "rememberMe") are written with localStorage directly.
 */
@Service()
export class StorageService {
  private readonly streams = new Map<string, BehaviorSubject<unknown>>();

  constructor() {
    fromEvent<StorageEvent>(window, 'storage')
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

/** The record under a key, or null when there is none. */
export const readJson = <Value>(key: StorageKey): Value | null =>
  JSON.parse(localStorage.getItem(key) ?? 'null') as Value | null;

/** The list under a key; an empty one is stored when there is none. */
export function readJsonListOrCreate<Item>(key: StorageKey): Item[] {
  const list = readJson<Item[]>(key);
  if (!list) localStorage.setItem(key, '[]');
  return list ?? [];
}
