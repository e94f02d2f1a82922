import type { ConfigurationName } from '#app/core/config/opco-configuration';
import type { FeaturesService } from '#app/core/features/features-service';

/** Greece and Italy get taxes and final prices from the simulation of an order. */
export const mayBeSimulated = (country: ConfigurationName): boolean => country === 'GR' || country === 'IT';

/** They simulate only where all three features are on. */
export const simulatesPrices = (country: ConfigurationName, features: FeaturesService): boolean =>
  mayBeSimulated(country) &&
  features.ExternalCartValidation &&
  features.ExternalPriceValidation &&
  features.RefreshCartAfterExternalValidation;
