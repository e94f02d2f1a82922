import { computed, inject, type Signal } from '@angular/core';
import { toSignal } from '@angular/core/rxjs-interop';
import type { StorageKey } from '#app/core/config/storage-key';
import { asList, readJson, StorageService } from './storage-service';

/** The signal hears of another tab a moment later, which is too late for whoever is about to change the value. */
interface StoredSignal<Value> extends Signal<Value> {
  /** The value as the browser keeps it at this moment. */
  now: () => Value;
  /** The signal catches up at once. */
  renew: () => void;
  set: (value: Value) => void;
}

/**
 * What the browser keeps under a key, and all its tabs share. `ifNone` says whether that is a list, and `field` which one
 * its readers cannot do without.
 */
export function storedSignal<Value>(
  key: StorageKey,
  ifNone: Value,
  field?: Value extends readonly (infer Item)[] ? keyof Item : never,
): StoredSignal<Value> {
  const storage = inject(StorageService);
  const usable = (kept: Value | null) =>
    Array.isArray(ifNone) ? (asList(kept, field) as Value) : (kept ?? ifNone);
  const stream = storage.getItem<Value>(key);
  const value = toSignal(stream, { requireSync: true });
  return Object.assign(
    computed(() => usable(value())),
    {
      now: () => usable(readJson<Value>(key)),
      renew: () => stream.next(readJson<Value>(key)),
      set: (next: Value) => void storage.setItem(key, next),
    },
  );
}
