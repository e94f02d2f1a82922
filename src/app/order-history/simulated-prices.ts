import type { ConfigurationName } from '#app/core/config/opco-configuration';
import { rulesIn } from '#app/core/country/country-rules';
import type { FeaturesService } from '#app/core/features/features-service';

/** Only where all three features are on. */
export const simulatesPrices = (country: ConfigurationName, features: FeaturesService): boolean =>
  Boolean(rulesIn(country).maySimulatePrices) &&
  features.ExternalCartValidation &&
  features.ExternalPriceValidation &&
  features.RefreshCartAfterExternalValidation;
