export { loyaltyBannersPending, loyaltyFetched, loyaltyPending } from './actions';
export { LoyaltyService } from './loyalty-service';
export {
  selectLoyaltyBanners,
  selectLoyaltyError,
  selectLoyaltyStatement,
  selectRedemptionWindowStatus,
} from './selectors';
