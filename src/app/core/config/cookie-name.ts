/** The first two tell the server which depot and store the client works with. */
export const CookieName = {
  CURRENT_FULFILLMENT_CENTER: 'KAV-Current-Fulfillment-Center',
  CURRENT_STORE: 'KAV-Current-Store',
  CURRENT_USER_TYPE: 'KAV-Current-User-Type',
  CURRENT_OPTIMIZELY_ENDUSERID: 'KAV-Optimizely-EndUserID',
  /** Set by the server. */
  CURRENT_OUTLET: 'KAV-Current-Outlet',
  ITEM_LIST_LOCATION: 'item_list_name',
} as const;

/** Cookies that end with the session. */
export const cookiesOfUser = [
  CookieName.CURRENT_FULFILLMENT_CENTER,
  CookieName.CURRENT_STORE,
  CookieName.CURRENT_USER_TYPE,
  CookieName.ITEM_LIST_LOCATION,
  // A test of variants may show the next user another one.
  CookieName.CURRENT_OPTIMIZELY_ENDUSERID,
  // A representative has no outlet of his own that would take its place.
  CookieName.CURRENT_OUTLET,
];
