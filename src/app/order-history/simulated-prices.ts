import type { ConfigurationName } from '#app/core/config/opco-configuration';
import { rulesIn } from '#app/core/country/country-rules';
import type { FeaturesService } from '#app/core/features/features-service';

export const mayBeSimulated = (country: ConfigurationName): boolean => rulesIn(country).maySimulatePrices;

/** They simulate only where all three features are on. */
export const simulatesPrices = (country: ConfigurationName, features: FeaturesService): boolean =>
  mayBeSimulated(country) &&
  features.ExternalCartValidation &&
  features.ExternalPriceValidation &&
  features.RefreshCartAfterExternalValidation;
