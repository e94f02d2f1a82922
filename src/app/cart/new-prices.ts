/*
 * Looks up in a country's rules whether new prices are accepted there.
 */
import type { ConfigurationName } from '#app/core/config/opco-configuration';
import { rulesIn } from '#app/core/country/country-rules';

export const acceptsNewPrices = (country: ConfigurationName): boolean => rulesIn(country).acceptsNewPrices;
