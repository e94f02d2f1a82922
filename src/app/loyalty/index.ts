export { loyaltyPending } from './actions';
export { LoyaltyService } from './loyalty-service';
export { selectLoyaltyError, selectLoyaltyStatement } from './selectors';
