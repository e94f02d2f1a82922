/** Local-storage keys (a few also, or only, live in session storage). Peers read them by these texts. */
export const StorageKey = {
  appMode: 'mode',
  authToken: 'auth_token',
  authTokenExpire: 'auth_token_expire',
  /** The provider has taken them, and the server may not have heard of it. */
  awaitedPayments: 'awaited-payments',
  bearerToken: 'bearer_token',
  bearerTokenExpirationDate: 'bearer_token_expiration_date',
  cartChange: 'kav-cart-change',
  /** How far this device's clock is ahead of the server's. */
  clockLead: 'clock-lead',
  currentLanguage: 'current-language',
  currentOutletSemId: 'current_outlet_sem_id',
  distributorOrderItems: 'distributor-order-items',
  fulfillmentCenter: 'fulfillment_center',
  /** Who delivers to each outlet, so that its next visit opens the same cart. */
  depotsOfOutlets: 'depots-of-outlets',
  lastOrderedDistributor: 'last_ordered_distributor',
  lastAction: 'lastAction',
  /** What the server said last, for a start without the network. */
  lastDepots: 'last-centers',
  lastSettings: 'last-settings',
  lastStoreSettings: 'last-store-settings',
  lastUser: 'last-user',
  /** What a van sales man brings. */
  lastVanSalesOrders: 'last-van-sales-orders',
  /** The depot cookies as they were before a request to another depot. */
  lentContext: 'lent-context',
  lastUsedPaymentMethod: 'last_used_payment_method',
  /** Saves of the cart that may still arrive at the server, after newer ones. */
  lateSaves: 'late-saves',
  offlineCart: 'offline_cart',
  /** The carts of other depots, without the network. */
  leftCarts: 'left-baskets',
  /** For which outlet this browser works. Other devices of the user may work for others. */
  outletChoice: 'outlet-choice',
  /** The one that this tab has named last. */
  outletOfTab: 'outlet-of-tab',
  /** The day of the orders that are kept for a time without the network. */
  ordersKeptOn: 'orders-kept-on',
  /** They lack the latest news. */
  areKeptOrdersOld: 'kept-orders-old',
  orderRecords: 'order-records',
  emptyCart: 'empty-cart',
  /** What has become of orders, until the customer has read it. */
  orderNotices: 'order-notes',
  /** An order in points whose answer has not come yet. */
  pointsOrder: 'points-order',
  /** A cart in a text message that may not have been sent. */
  smsOrder: 'sms-order',
  offlineOrderTemplates: 'offline_order_templates',
  productsBuffer: 'products_buffer',
  purchaseOrders: 'purchaseOrderNumberList',
  pwaReload: 'pwa-reload',
  redirectUrlFfc: 'ffc_select_redirect_url',
  redirectUrlRewardsFfc: 'ffc_rewards_select_redirect_url',
  rewardsFulfillmentCenter: 'fulfillment_center_rewards',
  refreshToken: 'refresh_token',
  rememberMe: 'rememberMe',
  changeLanguage: 'change_language',
  /** The account has not heard yet of the language that was picked here. */
  unsavedLanguage: 'unsaved-language',
  subDistributorMode: 'subdistributor_mode',
  suggestedInsights: 'kav-suggested-insights',
  tabTimestamp: 'kav-tab-timestamp',
  tutorials: 'kav-tutorials',
  userType: 'user_type',
  vanSalesManOrderItems: 'van-sales-man-order-items',
  watchedArbitraryNotificationIds: 'watchedArbitraryNotificationIds',
  acceptedDocuments: 'accepted-documents',
  activeRoute: 'activeRoute',
  catalogView: 'kav-catalog-view',
  orderSuggestions: 'order-suggestions',
  idpAuthEnabled: 'idp-auth-enabled',
  idpAuthEnabledForB2C: 'idp-auth-enabled-for-b2c',
  impersonateUserId: 'impersonate-user-id',
  idpIdToken: 'idp_id_token',
  offlineOrderQueue: 'offline_order_queue',
  userName: 'username',
  password: 'password',
  /** Whoever signs in has just given that name and password himself. All tabs read it, until the server names him. */
  ownAccount: 'own-account',
  popUpclose: 'popup_closed',
  offlineFailedOrderQueue: 'offline_failed_order_queue',
  browserCacheClearTime: 'browser_cache_clear_time',
  skipWarehouseSelectionPage: 'skip_warehouse_selection_page',
  reInitializeFirstTimeAPICall: 're_initialize_first_time_api_call',
  acceptDisclaimer: 'accept_disclaimer',
  fcmToken: 'fcm_token',
  userId: 'userId',
  pricelistUploadingJobId: 'pricelist_uploading_job_id',
  pricelistUploadingEndDateTime: 'pricelist_uploading_end_datetime',
  pricelistDownloadingJobId: 'pricelist_downloading_job_id',
  pricelistDownloadingEndDateTime: 'pricelist_downloading_end_datetime',
  pricelistFileType: 'pricelist_file_type',
  cancelorderValue: 'cancelorderValue',
  cancelorderValueReasonPopup: 'cancelorderValueReasonPopup',
  bannerclose: 'banner_closed',
  outletExternalId: 'company_id',
  promotionDetails: 'promotion_details',
  promotionMechanics: 'promotion-mechanics',
  customerId: 'pop-customer-id',
  cardToken: 'card-token',
  defaultTokenId: 'default-token-id',
  /** What became of charged cards, until the server has heard of it. */
  cardReports: 'card-reports',
  cardSelect: 'card_select',
  captureBannerClose: 'capturebanner_closed',
  popProjectId: 'project_id',
  customerToken: 'customer_token',
  APMGateWayCode: 'apm-gate-way-code',
  /** The order whose payment has begun in this tab, until its customer is led to the provider. */
  startedPayment: 'started-payment',
  /** How much the payments come to that this browser has begun. */
  startedAmounts: 'started-amounts',
  RPMDistributor: 'rpm-order',
  EstimatedDeliveryDate: 'estimated-delivery-date',
  autoAddEmpties: 'auto-add-empties',
  checkoutRemarks: 'checkout-remarks',
  /** What was written for the next order of each outlet. The key before was for one of them. */
  remarksOfOutlets: 'remarks-of-outlets',
  /** Products that were added to the cart, while nobody knows whether they have arrived there. */
  unansweredAddition: 'unanswered-addition',
  /** To the brewer. */
  unsentMessage: 'unsent-message',
  /** New ones, typed in the profile. */
  unsavedContacts: 'unsaved-contacts',
  /** What somebody has changed of his orders, and what a distributor has changed of his catalogue. */
  unsavedOrders: 'unsaved-orders',
  unsavedCatalog: 'unsaved-catalog',
  /** What somebody has counted of his deliveries. */
  countedDeliveries: 'counted-deliveries',
  /** Why somebody cancels, changes or sends back an order, as far as he has said it. */
  chosenReasons: 'chosen-reasons',
  latestCart: 'latestCart',
  recommenderKeys: 'recommendationKey',
  /** Followed by the outlet. */
  nextRecommendation: 'recommended-product_',
  clientName: 'client_name',
  /** The phone app reads them, the second one by this very name. */
  appId: 'app_id',
  appBuild: 'app_versioln',
  storefrontVersion: 'storeFrontVersion',
  themeVersion: 'themeVersion',
  newClient: 'New_Version_Update',
  /** The session has ended by itself. Until the next sign-in, all tabs know it. */
  sessionRunOut: 'session-run-out',
  signInCodeValidity: 'LoginOtpValidity',
  signInCodesLeft: 'LoginOtpGenerationAttemptsLeft',
  nextSignInCode: 'LoginNextPossibleGenerationAttempt',
  signInCountDown: 'LoginCountDownDuration',
  recoveryCodeButton: 'resendButton',
  nextRecoveryCode: 'nextPossibleGenerationAttempt',
  recoveryCodesLeft: 'OTPGenerationAttemptLeft',
  activationCodeButton: 'activationResendButton',
  nextActivationCode: 'activationNextPossibleGenerationAttempt',
  activationCodesLeft: 'activationOTPGenerationAttemptLeft',
  tokenLink: 'token-link',
  /** Steps of several requests that change the cart, while some of them are still to be made. */
  unfinishedSteps: 'unfinished-steps',
  /** What a new customer has typed, while he waits for a code. */
  registration: 'registration',
  /** For whom the code of a sign-in was sent, while it is on its way. */
  signInCode: 'sign-in-code',
} as const;

export type StorageKey = (typeof StorageKey)[keyof typeof StorageKey];

/**
 * What outlives a sign-out, and why. All else that the client keeps in the browser ends with it, but for the work
 * that somebody was at when it ended without his wish (`unfinishedWork`).
 */
export const keptAtSignOut: readonly StorageKey[] = [
  // an order under way or on its way back into the cart, for its own user
  StorageKey.orderRecords,
  StorageKey.emptyCart,
  StorageKey.orderNotices,
  StorageKey.unfinishedSteps,
  StorageKey.pointsOrder,
  StorageKey.awaitedPayments,
  StorageKey.cardReports,
  StorageKey.startedPayment,
  StorageKey.startedAmounts,
  StorageKey.offlineOrderQueue,
  StorageKey.offlineFailedOrderQueue,
  StorageKey.smsOrder,
  // the session, which ends by its own rules
  StorageKey.authToken,
  StorageKey.authTokenExpire,
  StorageKey.bearerToken,
  StorageKey.bearerTokenExpirationDate,
  StorageKey.refreshToken,
  StorageKey.idpIdToken,
  StorageKey.impersonateUserId,
  StorageKey.lastAction,
  StorageKey.userType,
  // the sign-in page, whose password `RememberedAccount` forgets
  StorageKey.currentLanguage,
  StorageKey.idpAuthEnabled,
  StorageKey.idpAuthEnabledForB2C,
  StorageKey.rememberMe,
  StorageKey.userName,
  StorageKey.password,
  StorageKey.sessionRunOut,
  // a link being followed and a registration under way, for which the last session makes way
  StorageKey.tokenLink,
  StorageKey.registration,
  // limits, which a sign-out must not lift
  StorageKey.recoveryCodeButton,
  StorageKey.nextRecoveryCode,
  StorageKey.recoveryCodesLeft,
  StorageKey.activationCodeButton,
  StorageKey.nextActivationCode,
  StorageKey.activationCodesLeft,
  // where each outlet's cart is
  StorageKey.depotsOfOutlets,
  // seen once
  StorageKey.tutorials,
  StorageKey.orderSuggestions,
  StorageKey.nextRecommendation,
  StorageKey.watchedArbitraryNotificationIds,
  StorageKey.acceptedDocuments,
  StorageKey.popUpclose,
  // the device
  StorageKey.appId,
  StorageKey.appBuild,
  StorageKey.browserCacheClearTime,
  StorageKey.clientName,
  StorageKey.clockLead,
  StorageKey.lastSettings,
  StorageKey.newClient,
  StorageKey.storefrontVersion,
  StorageKey.themeVersion,
];

/**
 * What somebody was at, and what it takes to go on with it. However his session ends, unless he signs out himself, it
 * stays for him; `NextUser` keeps it from others.
 */
export const unfinishedWork: readonly StorageKey[] = [
  StorageKey.userId,
  // what he has written, ticked or counted
  StorageKey.checkoutRemarks,
  StorageKey.remarksOfOutlets,
  StorageKey.unansweredAddition,
  StorageKey.unsentMessage,
  StorageKey.unsavedContacts,
  StorageKey.unsavedOrders,
  StorageKey.unsavedCatalog,
  StorageKey.countedDeliveries,
  StorageKey.chosenReasons,
  StorageKey.purchaseOrders,
  // the cart, also from a time without the network
  StorageKey.productsBuffer,
  StorageKey.lateSaves,
  StorageKey.leftCarts,
  StorageKey.offlineCart,
  StorageKey.offlineOrderTemplates,
  StorageKey.appMode,
  // how its order is paid
  StorageKey.lastUsedPaymentMethod,
  StorageKey.customerId,
  StorageKey.cardToken,
  StorageKey.defaultTokenId,
  StorageKey.cardSelect,
  // a file of prices, at which the server is still busy
  StorageKey.pricelistUploadingJobId,
  StorageKey.pricelistUploadingEndDateTime,
  StorageKey.pricelistDownloadingJobId,
  StorageKey.pricelistDownloadingEndDateTime,
  StorageKey.pricelistFileType,
  // where he works, and how his pages look
  StorageKey.fulfillmentCenter,
  StorageKey.rewardsFulfillmentCenter,
  StorageKey.redirectUrlFfc,
  StorageKey.redirectUrlRewardsFfc,
  StorageKey.outletChoice,
  StorageKey.currentOutletSemId,
  StorageKey.subDistributorMode,
  StorageKey.unsavedLanguage,
  StorageKey.catalogView,
  StorageKey.promotionDetails,
  StorageKey.promotionMechanics,
];
