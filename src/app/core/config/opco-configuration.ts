import { InjectionToken } from '@angular/core';
import { rulesIn } from '../country/country-rules';
import type { ConfigurationName } from './configuration-names';
import { showRarePages } from './rare-pages';

export type { ConfigurationName };

/** What may be wrong with a delivered product, in the order of the choice. Each has a text, which the brewer reads. */
const reportReasons = [
  'damaged',
  'aged-or-expired-product',
  'incorrect-quantity',
  'other',
  'missing-product',
  'incorrect-product',
  'faulty-product',
] as const;

/**
 * The country that the client is built for, and options of whole builds, most of which none sets. What a country does
 * differently stands in `core/country/country-rules.ts`.
 */
export interface OpcoConfiguration {
  currentConfigurationName: ConfigurationName;
  previousOrdersColumn: { desktop: readonly string[]; mobile: readonly string[] };
  mockReportReasons: typeof reportReasons;
  options: {
    externalValidationTemplate: boolean;
    /** Customers see their account in the navigation, but no promotions. */
    useCustomNav?: boolean;
  };
  /** Sort position by the unit's lower-case code. */
  unitOfMeasureSorting?: Record<string, number>;
  showAccountSummaryPage?: boolean;
  showOrderSuggestionPage?: boolean;
  isSelectableItemInCartDisabled?: boolean;
  customPromoCondition?: boolean;
  layoutSpecific?: boolean;
  /** Target of a footer link; "/" when absent. */
  cheersUrl?: string;
  updateQuantityBaseOnProduct?: boolean;
  isSfmcSdkEnabledInZubApp?: boolean;
  phonePrefix?: string;
}

export const opcoConfiguration: OpcoConfiguration = {
  currentConfigurationName: BUILD_CONFIGURATION,
  previousOrdersColumn: {
    desktop: ['status', 'date', 'items', 'total', 'payment', 'estimatedDeliveryDate'],
    mobile: ['status', 'date', 'total', 'payment', 'estimatedDeliveryDate'],
  },
  mockReportReasons: reportReasons,
  options: { externalValidationTemplate: false },
  unitOfMeasureSorting: {
    cs: 1,
    case: 1,
    p12: 1,
    pac: 1,
    crt: 1,
    keg: 1,
    brl: 1,
    bot: 1,
    lay: 2,
    pal: 3,
  },
  showAccountSummaryPage: showRarePages,
  showOrderSuggestionPage: showRarePages || rulesIn(BUILD_CONFIGURATION).suggestsOrders,
  phonePrefix: rulesIn(BUILD_CONFIGURATION).phonePrefix,
};

/** Tests provide another configuration here; a visitor can never switch it. */
export const OPCO_CONFIGURATION = new InjectionToken<OpcoConfiguration>('country configuration', {
  factory: () => opcoConfiguration,
});
