export {
  depotChosen,
  depotTakenFromCart,
  warehousesFetched,
  warehousesPending,
  warehousesRewardsPending,
} from './actions';
export { depotName } from './depot-name';
export { CurrentDepot } from './current-depot';
export { DepotChange } from './depot-change';
export { DepotTrace } from './depot-trace';
export { KnownDepots } from './known-depots';
export { LentContext } from './lent-context';
export { openingHours } from './opening-hours';
export { RewardsDepot } from './rewards-depot';
export {
  selectDepot,
  selectDepotId,
  selectWarehouses,
  selectWarehousesFetched,
  selectWarehousesHaveFailed,
  selectWarehousesState,
} from './selectors';
export { selectionPage, WarehouseService } from './warehouse-service';
