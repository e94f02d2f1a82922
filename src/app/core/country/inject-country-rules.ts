import { inject } from '@angular/core';
import { ConfigurationService } from '../config/configuration-service';
import { type CountryRules, rulesIn } from './country-rules';

/** What the country of this build does differently. */
export const injectCountryRules = (): CountryRules =>
  rulesIn(inject(ConfigurationService).getCurrentConfiguration());
