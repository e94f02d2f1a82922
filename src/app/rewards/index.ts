export { loyaltyPending } from './loyalty/actions';
export { LoyaltyService } from './loyalty/loyalty-service';
export { selectLoyaltyError, selectLoyaltyStatement } from './loyalty/selectors';
