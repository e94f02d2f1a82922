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
