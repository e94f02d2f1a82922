export { cartError, cartFetched, cartOfflineSynchronized } from './store/actions';
export { selectCart, selectCartItems } from './store/selectors';
