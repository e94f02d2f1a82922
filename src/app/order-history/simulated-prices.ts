import type { ConfigurationName } from '#app/core/config/opco-configuration';

/** Greece and Italy get taxes and final prices from the simulation of an order. */
export const simulatesPrices = (country: ConfigurationName): boolean => country === 'GR' || country === 'IT';
