export interface OperatingHours {
  /** "Mon" to "Sun". */
  name: string;
  /** "HH:mm". */
  startTime: string;
  endTime: string;
}

/** A distributor's warehouse that outlets order from. */
export interface FulfillmentCenter {
  id: string;
  name: string;
  storeId: string;
  storeName?: string;
  /** 0 without a rating. */
  averageRating?: number;
  operatingHours?: OperatingHours[];
  isOnlinePaymentAvailable?: boolean;
  estimatedDeliveryDate?: string;
  /** As "YYYY-MM-DD". */
  availableDeliveryDates?: string[];
}

export interface UnavailableDistributorsQuery {
  PageSize?: number;
  /** Counted from 1. */
  PageNumber?: number;
}

export interface UnavailableDistributors {
  items: { name: string }[];
  totalCount: number;
}
