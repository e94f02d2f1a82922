export {
  centerChosen,
  centerTakenFromCart,
  warehousesFetched,
  warehousesPending,
  warehousesRewardsPending,
} from './actions';
export { centerName } from './center-name';
export { KnownCenters } from './known-centers';
export { LentContext } from './lent-context';
export { openingHours } from './opening-hours';
export { RewardsCenter } from './rewards-center';
export { CurrentCenter } from './current-center';
export {
  selectWarehouses,
  selectWarehousesFetched,
  selectWarehousesHaveFailed,
  selectWarehousesState,
} from './selectors';
export { DepotTrace } from './depot-trace';
export { WarehouseService } from './warehouse-service';
