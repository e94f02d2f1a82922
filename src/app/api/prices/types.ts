export interface UserGroupPrice {
  /** "SubDistributors" or "Outlets". */
  userGroup: string;
  /** In minor units. */
  price: number;
}

export interface ProductPriceUpdate {
  productId: string;
  /** In minor units; null where the groups have prices of their own, or nobody has one. */
  priceForAllCustomers: number | null;
  userGroupPrices: UserGroupPrice[];
}

export interface PriceJobError {
  /** A translation key ends with it. */
  code: string;
  /** What the message is about, such as a product. */
  label: string;
}

export interface PricelistPrice {
  productSku: string;
  productName: string;
  /** As it stands in the file. */
  listPrice: string | number;
}

/** An outlet of a price list. All rows have the same products in the same order. */
export interface PricelistRow {
  outletOuterId: string;
  outletName: string;
  outletUserGroup: string;
  outletType: string;
  prices: PricelistPrice[];
}

/** How far the server is with a file of prices. */
export interface PriceJobResult {
  jobId?: string;
  succeeded?: boolean;
  pending?: boolean;
  /** The job was refused. */
  errors?: PriceJobError[];
  /** Only of an import: what the file says. */
  pricelistRows?: PricelistRow[];
}
