/** Amounts are in minor units of the currency. */
export interface OpenItemSummary {
  payerName: string;
  creditAmount: number;
  outstandingAmount: number;
  remainingCredit: number;
  paymentBalance: number;
}

export interface OpenItemSearchCriteria {
  skip: number;
  take: number;
  startDate: string;
  endDate: string;
}

export interface OpenItemInvoice {
  invoiceId: string;
  deliveryDate: string;
  /** The last day on which it can be paid in time. */
  deadline: string;
  /** Days past the deadline. */
  delay: number;
  valueOpenItems: number;
  comments?: string;
}

export interface OpenItemSearchResult {
  results: OpenItemInvoice[];
  totalCount: number;
}
