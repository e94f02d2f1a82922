import type { ConfigurationName } from '#app/core/config/opco-configuration';

/** Greece and Italy sell at a price that has changed without asking. */
export const acceptsNewPrices = (country: ConfigurationName): boolean => country === 'GR' || country === 'IT';
