/** Several names are spelt as the server spells them. Volumes count cases, money is in minor units. */
export interface TlpStatistics {
  /** "challenge", in any case: its entries are phases in place of months. */
  schemeLevel?: string;
  lastUpdateTime?: string;
  salesPercentagOverTarget?: number | null;
  sales?: TlpSales | null;
  display?: { items?: TlpDisplayItem[] } | null;
  incentive?: TlpIncentive | null;
}

export interface TlpSales {
  tracking?: { items?: TlpTrackingItem[] };
  brandFocusSales?: { items?: TlpBrandFocusItem[] };
  productSales?: TlpProductSales;
}

/** A month or a phase. */
interface TlpSpan {
  fromDate: string;
  toDate: string;
  isOngoing?: boolean;
}

export interface TlpTrackingItem extends TlpSpan {
  totalSalesVolume?: number;
  minTarget?: number;
  maxTarget?: number;
}

export interface TlpDisplayItem extends TlpSpan {
  displayTier?: string | number;
  displayTarget?: number;
  /** How the products should stand. */
  imageUrl?: string;
}

export interface TlpBrandFocusItem {
  date: string;
  isOngoing?: boolean;
  brandFocus: string;
  imageUrl?: string;
  brandFocusSalesVolumn?: number;
  totalVolume?: number;
  incentive?: number;
}

export interface TlpProductSales {
  months?: TlpSalesMonth[];
}

export interface TlpSalesMonth {
  /** 1 to 12. */
  month: number;
  brands?: { brandFamily: string; items?: TlpProductSalesItem[] }[];
}

export interface TlpProductSalesItem {
  imageUrl?: string;
  productName: string;
  salesVolumn: number;
}

export interface TlpIncentive {
  /** A payment status of 0 is none. */
  tracking?: { totalIncentive?: number; paymentStatus?: number };
  salesIncentive?: { totalSalesIncentive?: number; items?: TlpIncentiveEntry[] } | null;
  brandFocusIncentive?: { totalBrandFocusIncentive?: number; items?: TlpBrandFocusItem[] } | null;
  displayIncentive?: { totalDisplayIncentive?: number; items?: TlpIncentiveEntry[] } | null;
}

export interface TlpIncentiveEntry {
  date: string;
  isAchieved?: boolean;
  incentive?: number;
}

export interface TlpPhaseHistory {
  programs?: TlpProgram[];
}

export interface TlpProgram {
  programId: string;
  fromDate: string;
  toDate: string;
}
