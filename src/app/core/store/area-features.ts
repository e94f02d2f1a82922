import type { Type } from '@angular/core';
import type { ActionReducer } from '@ngrx/store';

// The store takes slices of every shape.
// eslint-disable-next-line @typescript-eslint/no-explicit-any
type AnyReducer = ActionReducer<any>;

/** What an area keeps in the store and does in the background. */
export interface AreaFeatures {
  readonly slices: readonly { readonly name: string; readonly reducer: AnyReducer }[];
  readonly effects: readonly Type<object>[];
}

export const slicesOf = (...areas: readonly AreaFeatures[]): Record<string, AnyReducer> =>
  Object.fromEntries(areas.flatMap(({ slices }) => slices.map(({ name, reducer }) => [name, reducer])));
