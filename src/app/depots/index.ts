export {
  depotChosen,
  depotTakenFromCart,
  warehousesFetched,
  warehousesPending,
  warehousesRewardsPending,
} from './actions';
export { centerName } from './center-name';
export { CurrentDepot } from './current-depot';
export { DepotChange } from './depot-change';
export { DepotTrace } from './depot-trace';
export { KnownDepots } from './known-depots';
export { LentContext } from './lent-context';
export { openingHours } from './opening-hours';
export { RewardsCenter } from './rewards-center';
export {
  selectDepot,
  selectDepotId,
  selectWarehouses,
  selectWarehousesFetched,
  selectWarehousesHaveFailed,
  selectWarehousesState,
} from './selectors';
export { WarehouseService } from './warehouse-service';
