export { FulfillmentCenterGuard } from './guard/fulfillment-center-guard';
export { keepOutletInAddress } from './outlet-selector/outlet-in-address';
export { OutletSelector } from './outlet-selector/outlet-selector';
export { DepotSelectButton } from './depot-select-button/depot-select-button';
export { DepotSelector } from './depot-selector/depot-selector';
