export * from './guard/fulfillment-center-guard';
export * from './outlet-selector/outlet-in-address';
export * from './outlet-selector/outlet-selector';
export * from './depot-select-button/depot-select-button';
export * from './depot-selector/depot-selector';
