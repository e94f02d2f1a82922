/** Money in minor units, quantities in crates, volumes in hectolitres. */
export interface StatisticsTotals {
  totalAmount: number;
  totalQuantity: number;
  totalVolume: number;
}

export interface ProductStatistics extends StatisticsTotals {
  productName: string;
}

export interface BrandGroupStatistics extends StatisticsTotals {
  brandGroup: string;
}

/**
 * Holds the totals of one kind of order and, beside them, the same three measures broken down by
 * product and by brand group. The two lists are separate views, so adding them together would
 * count goods twice.
 */
export interface OrderTypeStatistics extends StatisticsTotals {
  totalOrderCount: number;
  productItems: ProductStatistics[];
  brandGroupItems: BrandGroupStatistics[];
}

/** How far the outlet has come on the discount scale of one product category. */
export interface CategoryTargetDetail extends StatisticsTotals {
  category: string;
  slabName: string;
  /** Per cent. */
  invoiceDiscount: number;
  /**
   * Optional, like the discount that goes with it, so a reader has to cope with a category that
   * names no next step.
   */
  nextSlabName?: string;
  nextInvoiceDiscount?: number;
  targetVolume: number;
  targetValue?: number;
  /** "HL" or "Crates". */
  unitOfMeasure: string;
}

/**
 * The credit and debit notes may be absent, whereas `categoryTargetDetails` is there but may be
 * null; check for both before reading on.
 */
export interface ExtendedOrderStatistics {
  totalOrderStatistics: OrderTypeStatistics;
  onlineOrderStatistics: OrderTypeStatistics;
  offlineOrderStatistics: OrderTypeStatistics;
  creditNoteOrderStatistics?: OrderTypeStatistics;
  debitNoteOrderStatistics?: OrderTypeStatistics;
  categoryTargetDetails: CategoryTargetDetail[] | null;
}

/**
 * Asks for a slice of the rows: `skip` 20 with `take` 10 means rows 21 to 30.
 */
export interface GroupAccountStatisticsRequest {
  startDate: string;
  endDate: string;
  skip: number;
  take: number;
}

export interface GroupAccountStatisticsRow {
  date: string;
  ordersCount: number;
  outletsCount: number;
  itemsQuantity: number;
  netTotal: number;
}

export interface GroupAccountStatistics {
  totalCount: number;
  statistics: GroupAccountStatisticsRow[];
}
