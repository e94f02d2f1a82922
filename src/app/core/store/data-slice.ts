/** The shape of nearly every slice of the store. */
export interface DataSlice<Data, Failure = unknown> {
  /** A request is running. */
  readonly pending: boolean;
  /** A load has delivered its data. */
  readonly fetched: boolean;
  readonly data: Data;
  readonly error: Failure | null;
}

export const initialSlice = <Data>(data: Data): DataSlice<Data, never> => ({
  pending: false,
  fetched: false,
  data,
  error: null,
});

type AnySlice = DataSlice<unknown>;

/** A load begins. What was there before stays on the screen. */
export const loading = <Slice extends AnySlice>(slice: Slice): Slice => ({
  ...slice,
  pending: true,
  fetched: false,
  error: null,
});

export const loaded = <Slice extends AnySlice>(slice: Slice, data: Slice['data']): Slice => ({
  ...slice,
  pending: false,
  fetched: true,
  data,
});

export const failed = <Slice extends AnySlice>(slice: Slice, error: Slice['error']): Slice => ({
  ...slice,
  pending: false,
  error,
});
