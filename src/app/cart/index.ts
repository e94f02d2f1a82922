export { cartError, cartFetched, cartOfflineSynchronized, cartPending } from './store/actions';
export { selectCart, selectCartHasPendingChanges, selectCartItems, selectCartState } from './store/selectors';
