import type { PerhapsInPackages } from '#app/api/carts/types';
import type { ProductRecord } from '#app/api/catalog/types';

export const OrderStatus = {
  Saved: 'Saved',
  Received: 'Received',
  OnTheWay: 'On the way',
  Cancelled: 'Cancelled',
  Delivered: 'Delivered',
  Confirmed: 'Confirmed',
  SentToDistributor: 'Sent to distributor',
  ConfirmedDelivery: 'Confirmed delivery',
  NewOrder: 'New Order',
} as const;

export type OrderStatus = (typeof OrderStatus)[keyof typeof OrderStatus];

export const DeliveryMethod = {
  CustomerPickUp: 'CustomerPickUp',
  FixedRate: 'FixedRate',
} as const;

export type DeliveryMethod = (typeof DeliveryMethod)[keyof typeof DeliveryMethod];

export interface DateValue {
  /** ISO 8601. */
  value: string;
  /** Written by the server; "Undefined" where the date is not set. */
  formattedValue: string;
}

export interface DeliveryAddress {
  firstName?: string;
  lastName?: string;
  countryName?: string;
  city?: string;
  line1?: string;
  line2?: string;
}

export interface Shipment {
  shipmentMethodCode: DeliveryMethod;
  /** "Ground" for a delivery. */
  shipmentMethodOption?: string;
  deliveryAddress?: DeliveryAddress;
}

export interface OrderLineItem extends ProductRecord, PerhapsInPackages {
  productId: string;
  name: string;
  /** Before the distributor changed it; absent when unchanged. */
  originalQuantity?: number;
  sentQuantity?: number;
  openQuantity?: number;
  discountTotal?: number;
  taxTotal?: number;
  taxPercentRate?: number;
  /** Of a line on back order. */
  kavEstimateDeliveryDate?: DateValue;
}

export interface OrderDelivery {
  id: string;
  number: string;
  plannedShipmentStart?: string;
  plannedShipmentEnd?: string;
  itemsQuantity: number;
  containerNumber?: string;
  containerUrl?: string;
  items: { product?: ProductRecord; quantity: number }[];
}

export interface OrderPayment {
  /** "New" was started and not finished. */
  status: 'New' | 'Pending' | 'Authorized' | 'Paid' | 'Cancelled';
  paymentAttemptDate?: string;
}

export interface OrderDocument {
  name: string;
  url: string;
}

export interface OrderBrand {
  name?: string;
  imageUrl?: string;
  url: string;
  active: boolean;
}

/** Money is in minor units, or in loyalty points for a bonus-points order. */
export interface Order {
  id: string;
  /** The number that people see. */
  number: string;
  /** Shared by the orders that were split off one placed order. */
  originalNumber?: string;
  outerId?: string;
  status: OrderStatus;
  /** Says who set the status, for example "received.distributor.default". */
  extendedStatus: string;
  /** "BCS" orders keep the quantities that they have. */
  orderType?: string;
  /** "standard order", "credit note" or "debit note". */
  documentType?: string;
  createdDate: string;
  preferredDeliveryDate?: DateValue;
  estimatedDeliveryDate?: DateValue;
  deliveryDate?: DateValue;
  deliveredDate?: DateValue;
  shippedDate?: DateValue;
  /** The customer may edit and cancel until then. */
  editEndDate?: string;
  cancelEndDate?: string;
  /** Milliseconds left for a cancellation. */
  orderCancellationTimeLimit?: number;
  customerId?: string;
  customerName?: string;
  customerFullName?: string;
  customerPhone?: string;
  outletId: string;
  outletName: string;
  outletOuterId?: string;
  outletAddress?: string;
  offlineStoreName?: string;
  fulfillmentCenterId?: string;
  fulfillmentCenterName?: string;
  storeId?: string;
  /** Of the back office. */
  plant?: string;
  deliveryMethod?: string;
  purchaseOrderNumber?: string;
  comment?: string;
  receiverPhoneNumber?: string;
  salesRepresentativePhoneNumber?: string;
  invoiceType?: string | null;
  subTotal: number;
  extendedPriceTotal: number;
  total: number;
  discountTotal: number;
  taxTotal: number;
  emptiesDepositTotal: number;
  emptiesReturnTotal?: number;
  couponDiscountAmount?: number;
  fixedDeliveryCharge?: number;
  exciseTotal?: number;
  /** The amounts of an order simulation, in major units. */
  totalWithTax?: number;
  subtotalWithoutDiscounts?: number;
  subTotalWithoutTax?: number;
  totalDiscountsAmount?: number;
  externalVAT_1_TaxInEuro?: number;
  externalVAT_2_TaxInEuro?: number;
  /** Paid through a payment provider. */
  paidTotal?: number;
  currencyCode?: string;
  itemsCount: number;
  itemsQuantity: number;
  itemsVolume?: number;
  hasInvoice?: boolean;
  invoiceNetTotal?: number | null;
  invoiceTotalAmount?: number | null;
  invoiceTotalPrice?: number | null;
  invoiceTotalDiscount?: number | null;
  invoiceEmptiesDeposit?: number | null;
  invoiceTotalTax?: number | null;
  invoiceTotalSurcharge?: number | null;
  invoiceStatus?: string;
  /** Several numbers are joined by ", ". */
  invoiceNumber?: string;
  /** Joined by commas. */
  cancelledInvoiceNumber?: string;
  isPaid?: boolean;
  hasPaymentProvider?: boolean;
  coupons?: string[];
  rewardTypes?: string[];
  payments?: OrderPayment[];
  paymentMethod?: string;
  paymentTerms?: string;
  isOnlinePaymentAvailable?: boolean;
  hasUnfinishedPayments?: boolean;
  /** "Checkout" when the payment began while ordering. */
  paymentHandlingOrderPhase?: string;
  isBonusPointsOrder?: boolean;
  isOfflineOrder?: boolean;
  isDeliveredInFull?: boolean;
  isDeliveredOnTime?: boolean;
  distributorRejectionReason?: string;
  /** May end in a comma and a code; so may the next. */
  cancelReason?: string;
  kavOrderRejectionReason?: string[];
  /** Why the distributor has changed it, joined by "|". */
  distributorAdjustmentReason?: string;
  cancelledBy?: string;
  /** The distributor may say itself that it has arrived. */
  deliveryCanBeConfirmedByDistributor?: boolean;
  /** Why only a part of it was delivered. */
  reasons?: string[];
  rating?: number;
  isOrderRated?: boolean;
  items: OrderLineItem[];
  deliveries?: OrderDelivery[];
  shipments?: Shipment[];
  orderRelatedDocuments?: OrderDocument[];
  deliveryTrackingLink?: string;
  /** The home page has said that it is on its way, and the customer has closed the notice. */
  isInformationBannerClosed?: boolean;
  driverName?: string;
  driverPhoneNumber?: string;
  estimatedTimeArrival?: DateValue;

  // What the client derives after each read.
  displayedTotalAmount?: number | null;
  /** As it was when the order was read. `PaymentRights` says how it is now. */
  isPaymentCanPay?: boolean;
  isPaymentPaidByCash?: boolean;
  isPaymentPaid?: boolean;
  isPaymentPending?: boolean;
  isPaymentProcessing?: boolean;
  isPaymentPaidByInvoice?: boolean;
  editable?: boolean;
  /** As it was when the order was read. `CancellationRights` says how it is now. */
  cancellable?: boolean;
  downloadDocument?: boolean;
  downloadTimeout?: boolean;
  kavIsBackOrder?: boolean;
  kavEstimatedBackOrderDeliveryDate?: string;
  brands?: OrderBrand[];
}

export interface OrderSearchCriteria {
  isBonusPointsOrder?: boolean;
  startDate: string;
  endDate: string;
  /** From 1. */
  pageNumber: number;
  pageSize: number;
  /** A field, a colon and "asc" or "desc", for example "CreatedDate:desc". */
  sort?: string;
  statuses?: string[] | null;
  fulfillmentCenterIds?: string[] | null;
  /** Absent for both kinds. */
  isOfflineOrder?: boolean;
  documentType?: string;
  isExternalOrders?: boolean;
}

export interface OrderSearchResult {
  orders: Order[];
  /** Codes to filter by. */
  statuses: string[];
  /** Null before the first search. */
  totalCount: number | null;
}

/** All null before they are loaded. */
export interface OrderStatistics {
  itemsQuantity: number | null;
  netTotal: number | null;
  ordersCount: number | null;
  bonusPointsTotal: number | null;
}

export interface Period {
  startDate?: string;
  endDate?: string;
}
