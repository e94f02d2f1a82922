import type { OrderDocument, OrderSearchCriteria } from './types';

export interface InformationBanner {
  orderNumber: string;
  orderStatus: string;
}

export interface LowRatingReason {
  reason: string;
}

export interface OrderRatingRequest {
  orderId: string;
  fulfillmentCenterId?: string;
  /** 1 to 5; 0 when the person closed the dialog. */
  rating: number;
  /** The reasons in braces, joined by commas; null above a rating of 2. */
  lowRatingReason: string | null;
  isOrderRated: boolean;
}

/** The reasons to choose from, in one language. */
export interface OrderStatusReasonSet {
  language: string;
  orderStatusReasons: { text: string; code: string }[];
}

export interface RejectOrderByCustomerRequest {
  orderId: string;
  rejectionReason: string;
}

export interface ConfirmOrderDeliveryRequest {
  orderId: string;
  isDeliveredInFull: boolean;
  /** What arrived; null when everything did. */
  items: { productId: string; quantity: number; isGift: boolean }[] | null;
  reason?: string;
}

/** The server takes both answers as words. */
export interface DeliveryConfirmation {
  deliveryComments: string;
  isDeliveredOnTime: 'true' | 'false';
  isDeliveredInFull: 'true' | 'false';
}

/** A refusal says why, in the server's own words. */
export interface OrderCancellation {
  succeeded: boolean;
  errors?: string[];
}

export interface OrderEditRequest {
  /** Without it the reply only shows what the order would become. */
  saveOrder?: boolean;
  items: { productId: string; quantity: number }[];
}

export interface OrderPaymentRequest {
  token?: string;
  selectedPaymentCode?: string;
  paymentGatewayName?: string;
  paymentGatewayId?: string;
  orderNumber?: string;
  msisdn?: string;
  amount?: number;
}

export interface ProcessOrderPaymentResult {
  isSuccess: boolean;
  /** Address of the provider's page. */
  redirectUrl?: string;
  /** The provider's own hand-over page. */
  htmlForm?: string;
  /** The provider's invoice. */
  outerId?: string;
}

export interface AttachmentExportEntry {
  /** The `url` of the document. */
  FilePathUrl: string;
  /** File ending without the point. */
  FileType: string;
  /** "customer" for the customer's statement. */
  containerName?: string;
}

export interface ReportOrderIssueRequest {
  orderId: string;
  productIssues: { ProductId: string; Reason: string; Issue: string }[];
}

export interface CustomerInvoiceSearchCriteria {
  startDate?: string;
  endDate?: string;
  pageSize: number;
  pageNumber: number;
  status?: string[];
  documentType?: string;
  outletName?: string;
  outletNameOrPoOrDocumentNumber?: string;
}

export interface CustomerInvoice {
  /** "standard order" or "credit note", in any letter case. */
  documentType: string;
  purchaseOrderNumber?: string;
  documentNumber: string;
  outletName: string;
  documentDate: string;
  dueDate?: string;
  /** In major units, unlike all other money. Some are a text that says more than a number. */
  amount: string | number;
  status: string;
  orderRelatedDocuments: OrderDocument[];
}

export interface CustomerInvoiceSearchResult {
  /** A reply without them says nothing of what there is to choose, either. */
  results?: CustomerInvoice[] | null;
  totalCount: number;
  statuses: string[];
  outletNames: string[];
  /** The last statement. */
  customerRelatedDocuments?: OrderDocument;
}

export interface GroupAccountOrderSearchCriteria extends Pick<
  OrderSearchCriteria,
  'startDate' | 'endDate' | 'sort' | 'pageNumber' | 'pageSize'
> {
  /** Empty for all. */
  outletIds: string[];
  statuses: string[];
}
