/** Parts of the server that answered their last request with a failure of their own (status 500 and above). */
export interface ServerErrorState {
  isApiFailed: boolean;
  isCartApiFailed: boolean;
  /** The list of depots. */
  isFfcApiFailed: boolean;
  /** Product recommendations. */
  isPrApiFailed: boolean;
}

export const initialServerErrorState: ServerErrorState = {
  isApiFailed: false,
  isCartApiFailed: false,
  isFfcApiFailed: false,
  isPrApiFailed: false,
};
