export interface Language {
  /** A language tag such as "en-US". */
  code: string;
  name: string;
  isRightToLeft: boolean;
}

export interface Feature {
  name: string;
  isActive: boolean;
  isFilterable?: boolean;
}

export interface PasswordOptions {
  requireDigit: boolean;
  requireLowercase: boolean;
  requireNonAlphanumeric: boolean;
  requireUppercase: boolean;
  requiredLength: number;
  requiredUniqueChars: number;
}

export interface SupportSettings {
  displayContactSupportEmail: boolean;
  displayContactSupportPhone: boolean;
  contactSupportEmail: string;
  contactSupportPhone: string;
  displayInstantMessagingDetails?: boolean;
  instantMessagingURL?: string;
  textForInstantMessagingLink?: string;
  showSalesRepresentative?: boolean;
}

/** Published unchanged to the page-level analytics scripts. */
export interface AnalyticsSettings {
  googleAnalyticsTrackingId: string;
  googleAnalyticsTagManagerId: string;
  googleAnalyticsEnvironment: string;
}

export interface OutletRegistrationFieldNames {
  anonymousUserFields: string[];
  groupAccountFields: string[];
  salesRepresentativeFields: string[];
  customerSelfRegistration?: string[];
}

export interface BetaTesting {
  userGroup?: string;
}

/** The server sends a switch only where a country needs it; a missing one is off. */
type AppSwitch =
  | 'enableLog'
  | 'hideEmailOrSms'
  | 'enableChildViaSms'
  | 'enableDisclaimerDuringCustomerSelfRegistration'
  | 'enableDistributorChangePopUp'
  | 'enableSelfRegistrationAccountActivationByEmail'
  | 'isCustomerSelfRegistrationEnabled'
  | 'useSemIDInSimplifiedSelfRegistrationAccount'
  | 'allowCancellationOnOrderDetails'
  | 'allowToDownloadInvoicesDocument'
  | 'addFixedDeliveryChargeToOrderTotal'
  | 'displayOrderCreationDateWithTime'
  | 'displayOrderSuggestionPopupOnHomePage'
  | 'displayCombinedCreditInformation'
  | 'displayCreditInformationBasedOnCreditTerms'
  | 'displayDefaultCreditInformation'
  | 'distributorPortalExportOrdersToPdf'
  | 'enableInStockQuickFilter'
  | 'enableFavoriteQuickFilter'
  | 'enableIsNonAlcoholicQuickFilter'
  | 'enableHighProfitQuickFilter'
  | 'enablePackageTypeQuickFilter'
  | 'enableBrandOwnerQuickFilter'
  | 'enablePriceRangeQuickFilter'
  | 'enableTrackAndTraceOrderView'
  | 'hideMyOrderStatics'
  | 'hideMyVoucherAndRewardsShop'
  | 'hidePaymentMethodWhileChoosingDistributor'
  | 'hidePreferredDeliveryDateUntilOrderSimulation'
  | 'hidePriceChangeError'
  | 'hideStrikeThroughPriceOfSku'
  | 'isShowDeliveredQuantityColumnInOrderDetailUnderGroupAccountOrdersTab'
  | 'navigateToPromotionAndInsightDetail'
  | 'orderHiddenLabelPaid'
  | 'orderTypeFilterByCreditDebitNote'
  | 'saveAccount'
  | 'showActualQuantityOrderedByTheCustomer'
  | 'showDeliveriedDateInOrderDetail'
  | 'showDistributorNameOnMultiSupplierSections'
  | 'showDistributorOrderEditOption'
  | 'showOrderCreatorName'
  | 'showOrderStatusforRewardOrders'
  | 'showOrderTypeInMyOrdersPage'
  | 'showPlatfromDropdown'
  | 'showPreferredDeliveryDate'
  | 'showPrivacyLinkOnSignInFooter'
  | 'showTermsAndConditionOnSignInFooter'
  | 'showTheFutureDaysForEstimatedDelivery'
  | 'showTotalNumberOfPalletsAndHectoliterPerOrder'
  | 'splitOrderByPOSM';

/** What customers who register themselves get. */
export const SelfRegistrationAccountType = {
  SIMPLIFIED_SELF_REGISTRATION: 'Simplified Self-Registration account',
  CUSTOMER_SELF_REGISTRATION: 'Self-Registration account',
} as const;

export type SelfRegistrationAccountType =
  (typeof SelfRegistrationAccountType)[keyof typeof SelfRegistrationAccountType];

export interface AppSettings extends Partial<Record<AppSwitch, boolean>> {
  environment: 'QA' | 'ACC' | 'PROD' | 'DEV';
  storefrontVersion: string;
  themeVersion?: string | null;
  applicationInsightsInstrumentationKey: string;
  availableLanguages: Language[];
  features: Feature[];
  dateFormat: string;
  opcoId: string;
  timeZoneId: string;
  /** Each the dialling prefix and the number of digits after it, joined by a vertical bar. */
  phoneNumberFormats: string[];
  /** Who charges mobile phones: each a code, "|" and a name, which may be missing. */
  topupCarriers?: string[];
  passwordOptions: PasswordOptions;
  passwordHistoryLength?: number;
  analytics: AnalyticsSettings;
  support: SupportSettings;
  iosDownloadLink: string;
  androidDownloadLink: string;
  ovaroIosAppDownloadLink?: string;
  ovaroAndroidAppDownloadLink?: string;
  /** The notice of an order on its way leads to its tracking. */
  enableTrackAndTraceOnOrderInformationBanner?: boolean;
  isAnonymousUserOutletRegistrationEnabled: boolean;
  isGroupAccountOutletRegistrationEnabled: boolean;
  outletRegistrationFields: OutletRegistrationFieldNames;
  enablePhoneNumberSelfRegistrationAsReferralCode: boolean;
  invalidateBrowserCache: boolean;
  cacheClearanceEffectiveTime: string;
  productRecommendationInterval: number;
  betaTesting?: BetaTesting;
  pricingIndicatorIndexes?: number[];
  skipDistributorSelection?: boolean;
  zubCargoUserGroups?: string[];
  /** The oldest builds of each phone app that may still be used. */
  forAppUpgradeFields?: Partial<Record<'zub' | 'quorin' | 'tessaly' | 'velmor', MinimumBuilds>>;
  customerSelfRegistrationType?: SelfRegistrationAccountType;
  defaultCategoryCode?: string;
  sourceToDisplaySuggestionProductsOnPopup?: string;
  pilotDistributors?: string[];
  rpmDistributorName?: string;
}

export interface MinimumBuilds {
  devAndroidMinimumVersion?: number;
  prodAndroidMinimumVersion?: number;
  devIosMinimumVersion?: number;
  prodIosMinimumVersion?: number;
}

export interface CurrencyFormat {
  /** A pattern such as "n $". */
  format: string;
  currencySymbol: string;
  decimalDigits: number;
  showDecimalDigits: boolean;
  decimalSeparator: string;
  /** The two characters "\\s" stand for a blank. */
  groupSeparator: string;
  groupSize: number;
}

export interface PaymentMethod {
  /** At the payment provider; absent for the methods of the store settings. */
  id?: string;
  /** Two entries with one code are the same method. */
  code: string;
  name?: string;
  description?: string;
  imageUrl?: string;
  icons?: string[];
  /** Set when the method is paid through the redirect page of a gateway. */
  gatewayName?: string;
  /** "Checkout" when it is paid while ordering, else after it. */
  paymentHandlingOrderPhase?: string;
}

type StoreSwitch =
  | 'showSkuInProductList'
  | 'addReasonsByCustomerWhenCancelOrder'
  | 'allowEstimatedDeliveryDateOptional'
  | 'allowFilteringOrdersByFulfillmentCentersOnDistributorPortal'
  | 'allowUnfinishedPaymentsProcessing'
  | 'autoAddEmpties'
  | 'canUnSelectBrandFilter'
  | 'cancelOrderByCustomerWhenOrderStatusIsSentToDistributor'
  | 'checkProductsAvailability'
  | 'displayIndicatorForOutOfStockProductsInCustomersCatalog'
  | 'displayLogoutAsText'
  | 'displayOutOfStockProductsInCustomersCatalog'
  | 'distributorPortalExportOrdersToExcel'
  | 'distributorPortalSelectDeliveryDate'
  | 'distributorPortalStockNumber'
  | 'emptiesDepositTaxed'
  | 'enableCategoryFiltersInCatalog'
  | 'enableGridViewInCatalog'
  | 'enableOrderExport'
  | 'enableOrdersDatabaseArchival'
  | 'excludeOutOfStockProductsFromCustomersCatalog'
  | 'exportSingleOrder'
  | 'exportSingleProduct'
  | 'externalPromotionValidation'
  | 'hideAddEmptiesLink'
  | 'hideCartDiscountTotal'
  | 'hideCartExtendedPriceTotal'
  | 'hideEmptiesDeposit'
  | 'hideAddressOnCheckoutPage'
  | 'hideCommentOnCheckoutPage'
  | 'hideEstimatedDeliveryDateOnCheckoutPage'
  | 'hidePreferredDeliveryDateOnCheckoutPage'
  | 'hidePurchaseOrderNumberOnCheckoutPage'
  | 'placeOrderWithReevaluatedCart'
  | 'hideInactiveProductsInCart'
  | 'hideInvoiceEmptiesReturned'
  | 'hideInvoiceTaxTotal'
  | 'hideInvoiceTotalAmount'
  | 'hideInvoiceTotalDiscount'
  | 'hideInvoiceTotalNetAmount'
  | 'hideInvoiceTotalPrice'
  | 'hideInvoiceTotalSurcharge'
  | 'hideOrderDiscountTotal'
  | 'hideOrderEmptiesDepositTotal'
  | 'hideOrderExtendedPriceTotal'
  | 'hideOrderSubtotal'
  | 'hideOrderTaxTotal'
  | 'hideOrderTotal'
  | 'hidePayNowButton'
  | 'hideStrikethroughPrice'
  | 'hideSubtotal'
  | 'hideTax'
  | 'hideTotal'
  | 'hideTotalAmountFromOrdersList'
  | 'hideTotalSavings'
  | 'hideAddressOnThankYouPage'
  | 'hideCommentOnThankYouPage'
  | 'hideCustomerOrderNumberOnThankYouPage'
  | 'hideDistributorNameOnThankYouPage'
  | 'hideEstimatedDeliveryDateOnThankYouPage'
  | 'hideOutletNameOnThankYouPage'
  | 'hidePreferredDeliveryDateOnThankYouPage'
  | 'hidePurchaseOrderNumberOnThankYouPage'
  | 'hideWarningMessagesAndShowDecimalValuesForPalletCounterBar'
  | 'isOwnedByBrevanto'
  | 'isTodayDelivery'
  | 'notificationForPromotionAndInsights'
  | 'orderSuggestion'
  | 'orderTypeFilterByCreditDebitNote'
  | 'partialPaymentsEnabled'
  | 'preferredDeliveryDateAsWeekOnCheckoutPage'
  | 'preferredDeliveryDateIsRequired'
  | 'purchaseOrderNumberRequired'
  | 'setPreferredDeliveryDateOnCheckoutPage'
  | 'showCancelOrderButtonOnThankYouPage'
  | 'showCancellationInformation'
  | 'showCartDisclaimer'
  | 'showCartTaxLabel'
  | 'showClearCartButtonOnCartModal'
  | 'showCouponDiscount'
  | 'showCreditLimit'
  | 'showDeliveryInformationFromOrderSimulationAPI'
  | 'showEmptiesDepositInformationNote'
  | 'showExciseInProduct'
  | 'showExciseTotal'
  | 'showLineItemDiscount'
  | 'showLineItemsQuantitySum'
  | 'showNewOrdersOnDistributorPortal'
  | 'showOfflineOrdersFilter'
  | 'showOnlyInvoiceTotals'
  | 'showOrderCouponDiscount'
  | 'showOrderTaxLabel'
  | 'showOutOfStockInsteadOfBackOrders'
  | 'showOutletOuterIdOnCustomerProfilePage'
  | 'showPackageHintForProductQuantity'
  | 'showPayNowOnHomePage'
  | 'showPlusMinusButtonsForQuantityInput'
  | 'showProductPriceWithoutEmptiesDeposit'
  | 'showSearchProductsBar'
  | 'showSmsNotificationInAccountProfile'
  | 'showSubtotalInOrderList'
  | 'showTotalOrdersStatistic'
  | 'showUnavailableDistributors'
  | 'showUnitPriceOnlyInGridView'
  | 'showWeightCounter'
  | 'splitOrderByPOSM'
  | 'totalInvoiceAmountAfterOrderIsDelivered'
  | 'invalidateBrowserCache'
  | 'paymentMethodSelectionEnabled'
  | 'showFAQWhenChatBotNotActivated'
  | 'showProductExtendedPrice';

/** The settings of one depot. */
export interface StoreSettings extends Partial<Record<StoreSwitch, boolean>> {
  /** Minutes without a request before the user is signed out; 0 or absent: never. */
  inactiveSessionTimeout?: number;
  currencyFormat?: CurrencyFormat;
  loyaltyCurrencyFormat?: CurrencyFormat;
  paymentMethods?: PaymentMethod[];
  minimumOrderQuantity?: number;
  /** Seconds after which the open list of notifications counts as read; 0 or absent: when it closes. */
  multipleNotificationsAutoReadInterval?: number;
  cacheClearanceEffectiveTime?: string;
  calculatedPackageValueSource?: string;
  /** Outlets of these channels pay for their orders otherwise. */
  restrictOrderPaymentsByChannel?: string[];
  defaultMonthsForDatabaseArchival?: number;
  distributorDeliveryIntervalDays?: number;
  distributorPhoneNumber?: string;
  distributorPortalOrderStatusesForDisplayingDeliveryDate?: string[];
  dlocalMerchantAPI?: string;
  /** A time span. Orders older than this are pending, not new. */
  newOrdersAgeThresholdForDistributorPortal?: string | null;
  offlineOrderMessagePrefix?: string;
  offlineOrderSmsPhoneNumber?: string;
  /** 0: the usual limit. */
  orderCommentMaximumLength?: number;
  purchaseOrderNumberMaximumLength?: number;
  /** Minutes after an order in which the thank-you page offers to cancel it. */
  orderCancellationInterval?: number;
  /** Customers rate their orders once they have this status. */
  orderRatingStatus?: string;
  /** Which amount of an invoiced order lists show. */
  orderTotalColumnSourceProperty?: 'TotalNetAmount' | 'TotalInvoiceAmount';
  /** In major units. */
  partialPaymentsMinimumAmount?: number;
  pagesInformationMessages?: { checkoutPageMessage?: string; deliveryDateMessage?: string };
  preferredDeliveryWeekStartsAfterWeeksOnCheckoutPage?: number;
  productPromotionDiscountThreshold?: number;
  productTypeFilterType?: string;
  productsPerPage?: number;
  recommendedProductsCount?: number;
  /** In per cent. */
  taxRate?: number;
}

export interface AzureAdSettings {
  enabled: boolean;
  authMode?: 'B2B' | 'B2C';
  instance?: string;
  tenantId?: string;
  tenantName?: string;
  clientId?: string;
  policies?: { SignUpSignInPolicyId?: string };
}

/** The signed-in user's own settings. */
export interface AccountSettings {
  availableLanguages: Language[];
  currentLanguage: Language;
  enableEmailOrderNotifications: boolean;
  enableSmsOrderNotifications: boolean;
}
