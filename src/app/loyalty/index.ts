export { loyaltyFetched, loyaltyPending } from './actions';
export { LoyaltyService } from './loyalty-service';
export { selectLoyaltyError, selectLoyaltyStatement, selectRedemptionWindowStatus } from './selectors';
