export interface BillingDocumentSearchCriteria {
  /** From 1. */
  pageNumber: number;
  pageSize: number;
  startDate: string;
  endDate: string;
  sort: string;
  /** Names of types as the user reads them; null for all. */
  documentTypes: string[] | null;
}

export interface BillingDocumentRecord {
  documentType: string;
  documentNumber: string;
  documentDate: string;
  /** Where the server keeps the file. */
  blobUrl: string;
}

export interface BillingDocumentSearchResult {
  totalCount: number;
  billingDocuments: BillingDocumentRecord[];
}
