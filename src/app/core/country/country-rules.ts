import type { ConfigurationName } from '../config/configuration-names';

type Rule = readonly ConfigurationName[] | Partial<Record<ConfigurationName, unknown>>;

/**
 * What each country does differently. A rule is a list of countries, or a text or number of the country's own;
 * all others do as the rest of the code says.
 */
const rules = {
  // Products
  /** Also where the device has them all. */
  searchesOnServer: ['VN', 'KH'],
  searchesByCategory: ['VN'],
  hidesFilterSwitches: ['IT'],
  hidesStockFilter: ['QEL'],
  hasIconForStockFilter: ['NG'],
  /** In the row above the products, after favourites and sorting. */
  quickFiltersBeginWith: { NG: 'in-stock', VN: 'is-alcoholic' },
  /** How a product stands on a pallet. */
  tellsPacking: ['IT'],
  tellsPackagesPerPallet: ['GR'],
  tellsExcisePerUnit: ['GR'],
  tellsOrigin: ['QEL'],
  hidesUnitType: ['QEL'],
  hidesDetailsInPromotions: ['KH'],

  // Prices
  /** In the catalogue, beside the crate. */
  pricesBottles: ['CZ'],
  hidesPackagePrices: ['GR', 'IT'],
  hidesBaseUnitPrices: ['QEL'],
  /** What stands beside the price, where that is not both deposit and excise. */
  amountsInLists: { GR: [], IT: ['excise'] },
  /** What the server says of a whole line is its price, on any page. */
  pricesWholeLines: ['IT'],
  writesRatesWithoutPercent: ['IT'],
  marksInvoicedDiscounts: ['MZUB'],

  // Quantities
  /** Customers order by the piece, pallet, container or truck. */
  ordersLoads: ['QEL', 'IT'],
  ordersSinglePieces: ['QEL'],
  /** The catalogue begins with the layer, where a product has one. */
  beginsWithLayer: ['IT'],
  asksForUnitInDetails: ['IT'],
  namesFullPallets: ['QEL'],
  countsPalletsInCatalogue: ['QEL', 'IT'],
  countsPalletsInCart: ['IT'],
  countsPalletsInTotals: ['QEL'],
  /** The sidebar beside the catalogue only reports. */
  fixesCartBesideCatalogue: ['IT'],

  // Cart
  /** Buttons beside the catalogue lead to the checkout, and say so. */
  skipsCartPage: ['NG'],
  /** Errors say how many crates are missing, or how much money. */
  tellsWhatIsMissing: ['NG'],
  keepsErrorsInCart: ['IT'],
  /** A price that has changed is taken without a question. */
  acceptsNewPrices: ['GR', 'IT'],
  takesCouponsInSummary: ['MZUB'],

  // Totals of the cart
  subtotalTitle: { IT: 'shared.totals.subtotal-sconti', GR: 'shared.totals.initial-value' },
  /** Of orders, too: what is left after them is called so even where nothing stands above it. */
  namesDiscounts: ['GR', 'IT'],
  /** Pilots of the new payment as well. */
  showsSavingsToAll: ['GR', 'IT'],
  /** And only once it is known. */
  putsTaxBelowExcise: ['GR'],
  namesDeposits: ['GR'],
  /** The invoice may differ from the total. */
  hasDisclaimerForTotal: ['CZ'],
  /** Pilots of the new payment see what promotions save them. */
  showsPromotionsToPilots: ['MZUB'],
  showsPartsOfTotal: ['NG'],
  showsCreditInBar: ['EG'],

  // Checkout
  /** The back office works out taxes and total before an order is placed. */
  simulatesTaxes: ['RE'],
  /** It works out the final prices, where three features are on as well. */
  maySimulatePrices: ['GR', 'IT'],
  /** It has a say only in orders with a coupon. */
  checksOnlyCoupons: ['VN'],
  /** It refuses with a code, and writes what it has no code for into the reason. */
  refusesWithCodes: ['VN'],
  hidesReasonsOfRefusal: ['IT'],
  /** What customers agree to stands beside the order, not below the totals. */
  putsDisclaimerBesideOrder: ['IT'],
  asksForInvoiceType: ['KH'],
  /** The outlet has a phone, elsewhere the person who orders. */
  callsOutlet: ['VN'],
  /** A credit limit of 0 is none. */
  hasNoLimitAtZero: ['KH'],
  namesHelplineForCredit: ['MZUB', 'NG', 'SA'],

  // Payment
  asksForNoMethod: ['SA'],
  hasCardFields: ['MZUB'],
  /** Nothing of a card stays behind once the customer goes on. */
  forgetsCards: ['MZUB'],
  takesPaymentsForInvoices: ['RW'],
  restrictsPaymentsByChannel: ['EG'],
  countsInvoiceAsPaid: ['MZUB'],
  hidesPaidInCash: ['RE'],
  hidesPaidOnline: ['RE'],
  hidesNoteOfCash: ['RE', 'MY', 'SA'],

  // Orders
  /** Customers give their orders numbers of their own. */
  hasPurchaseNumbers: ['QEL'],
  showsNumberOfBackOffice: ['IT'],
  monthsListed: { QEL: 3 },
  filtersOrdersByDepot: ['IT'],
  callsNewestFirstDefault: ['MY'],
  showsTechnicalStatuses: ['HU'],
  /** The thank-you page says where the order stands. */
  hasBadgeForNewOrders: ['MZUB', 'HU', 'JM', 'GR'],
  hidesStatusFromPilots: ['MZUB'],
  /** No day is promised before the distributor has confirmed, unless the order is released by hand. */
  promisesDayOnceConfirmed: ['IT'],
  plansDeliveries: ['QEL'],
  listsDeliveryPapers: ['QEL'],
  /** Orders name the plant, the way of delivery and the terms of payment in place of a distributor. */
  namesPlant: ['GR'],
  /** One distributor takes the empties of all others. */
  hasDistributorForEmpties: ['IT'],
  /** The thank-you page leads to the order for it. */
  cancelsInOrder: ['MY', 'VN'],
  cancelsSeveralAfterOrdering: ['MY'],
  /** Also from an order that could not be cancelled. */
  returnsToListAfterCancel: ['MY', 'VN'],

  // Lines and totals of an order
  /** What was invoiced takes the place of the total as soon as it is known. */
  showsInvoicedTotal: ['VN'],
  subtotalTitleOfOrders: { IT: 'subtotal-sconti' },
  namesDepositsOfOrders: ['GR', 'IT'],
  showsExciseOfOrders: ['GR', 'IT'],
  showsPackagingOfLines: ['QEL', 'IT'],
  hidesPricesOfLines: ['MZUB'],
  tellsSentAndOpen: ['GR', 'IT'],
  comparesWithConfirmed: ['QEL'],

  // Registration
  /** The sales team knows an outlet by one number. */
  knowsOutletsByNumber: ['NG'],
  registersWithoutTerms: ['EG'],
  /** How many digits a tax number has. Elsewhere it may have letters and dashes too, and the server judges it. */
  taxNumberLength: { EG: 9, IT: 11 },
  /** Sales representatives have one page, which registers outlets. */
  salesRepsOnlyRegister: ['NG'],
  outletPhoneExample: { NG: '+2348012345678' },
  /** Fields for phone numbers show it in front, so that nobody has to type it. */
  phonePrefix: { VN: '+84' },
  /** The sales team hands out an id and a code, and knows the phone. */
  activatesById: ['VN'],
  explainsActivation: ['NG'],
  asksNoPhoneOfColleagues: ['QEL'],

  // Signing in
  /** Who has signed up with his phone number signs in with a 0 in place of this. */
  codeLeftOutOfUserNames: { KH: '855' },
  asksPasswordBeforeCode: ['VN'],
  hasOneFieldForCodes: ['VN'],
  letsAdministratorsSkipCode: ['VN'],
  hidesSupportNumber: ['SA'],

  // Pages and menus
  suggestsOrders: ['QEL'],
  /** Trends, templates and rewards open before a depot is chosen. */
  looksWithoutDepot: ['VN'],
  /** One of `customerMenus`, in place of the usual one. */
  menu: { QEL: 'withSuggestions', VN: 'withPromotionTracking', IT: 'withBills' },
  hidesPromotionsInMenu: ['GR'],
  marksPromotionTrackingNew: ['VN'],
  beginsWithOrdering: ['QEL'],
  tellsCutOff: ['QEL'],
  /** The others have the words from the server. */
  translatesBrandValues: ['RW', 'GR', 'CZ', 'IT'],
  /** By their English titles. */
  valuesLeftOut: { NC: ['SAFEONLINEPAYMENT'], MM: ['SAFEONLINEPAYMENT', 'AMAZINGVALUE'] },
  /** Tiles tell of rewards before an outlet has them. */
  announcesRewards: ['NG'],
  announcesRewardsOfStore: ['KH'],
  countsQuantitiesInFigures: ['VN'],
  offersNoDeletion: ['IT'],
  warnsOfOldApp: ['EG'],
  /** Builds of one edition of the phone app. */
  letsOldAppsIn: ['KH', 'VN', 'NG'],
  /** Nobody can switch to working without the network. */
  staysOnline: ['VN'],

  // Banner on top of a page, for what the country tells its customers
  pagesWithBanner: { GR: ['/brands'], IT: ['/brands'], VN: ['/brands', '/cart'] },
  keepsBannerOpen: ['VN'],
  repeatsBannerInDetails: ['VN'],

  // Foot of the page
  /** Texts and addresses of Vietnam's own. */
  hasVietnameseLinks: ['VN'],
  hidesPrivacyLinks: ['NG'],
  linksCookiePolicy: ['CZ'],
  namesPriceOfCall: ['GR'],
  /** The tag manager brings the cookie settings under this name. */
  consentManager: { IT: 'Bootstrapper' },

  // Dates
  hasFieldForEachDate: ['QEL'],
  /** An outlet may have weeks of its own until its next delivery. */
  setsWeeksForOutlets: ['QEL'],
  /** The calendar speaks English in all languages but Arabic, and begins on Sunday. */
  hasEnglishCalendar: ['EG'],

  // Portals
  /** Some distributors only look at their orders. */
  barsDistributors: ['VN'],
  filtersByPlatform: ['VN'],

  // What analytics and styles know
  reportsTotalAsRevenue: ['GR'],
  reportsKindOfPayment: ['MZUB'],
  isVuzozeB2b: ['MZUB'],
  hasSheetForEnglish: ['MM'],
} as const satisfies Record<string, Rule>;

type Rules = typeof rules;

/** A rule that a country doesn't have is missing, in tests as in its build. */
export type CountryRules = {
  readonly [Name in keyof Rules]?: Rules[Name] extends readonly unknown[]
    ? true
    : Rules[Name][keyof Rules[Name]];
};

const read = (country: ConfigurationName): CountryRules =>
  Object.fromEntries(
    Object.entries<Rule>(rules).map(([name, rule]) => [
      name,
      rule instanceof Array ? rule.includes(country) || undefined : rule[country],
    ]),
  ) as unknown as CountryRules;

/** Written in by the build command: what the country of the build does differently. */
declare const BUILD_RULES: string | undefined;

const known = new Map<ConfigurationName, CountryRules>();

/**
 * The rules as they are for this country: `rulesIn('IT').acceptsNewPrices` is true, `.taxNumberLength` 11. A build brings
 * along those of its own country alone, since the whole table would weigh on the first load.
 */
export function rulesIn(country: ConfigurationName): CountryRules {
  const own =
    known.get(country) ??
    (typeof BUILD_RULES === 'string' ? (JSON.parse(BUILD_RULES) as CountryRules) : read(country));
  known.set(country, own);
  return own;
}
