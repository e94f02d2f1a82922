import type { AppSettings, StoreSettings } from '#app/api/settings/types';
import type { ConfigurationName } from '#app/core/config/opco-configuration';
import type { CreditContext } from './credit-lines';
import type { SimulatedTaxes } from './simulated-taxes';
import type { TotalsRecord } from './totals-record';

/** All that decides which totals a person sees. */
export interface TotalsContext {
  cart: TotalsRecord;
  configuration: ConfigurationName;
  settings: Partial<StoreSettings>;
  appSettings: Partial<AppSettings>;
  /** Writes an amount in minor units; negative ones with "+" if asked. */
  money: (amount: number | undefined, plusForNegative?: boolean) => string;
  /** Writes what is no money. */
  quantity: (amount: number | undefined) => string;
  /** Writes an amount in major units. */
  simulatedMoney: (amount: number) => string;
  taxes: SimulatedTaxes | null;
  isOrderSimulationSuccess: boolean;
  returnsEmpties: boolean;
  isPilotUser: boolean;
  isCheckout: boolean;
  isWide: boolean;
  hideDiscounts: boolean;
  hideTotal: boolean;
  allowsCoupons: boolean;
  /** The pallets of the store's cart, where the outlet counts them. */
  calculatedPallets: string | null;
  countsPallets: boolean;
  credit: CreditContext;
}
