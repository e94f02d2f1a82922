/*
 * Holds the settings of the app, the stores and the single users, and decides in which language
 * somebody is answered. seedSettings builds the defaults and lays the country's own values over
 * them. The routes read these, and users can change their own part, which is stored under their
 * user name. ownSettings is the common way to that part: the account routes use it, and so does
 * languageRead, on which sayTo rests. Other areas call sayTo to translate their replies, so a
 * change of language shows in their next answer.
 */
import { accountOperations } from '#app/api/account/operations';
import { settingsOperations } from '#app/api/settings/operations';
import type { AccountSettings, AppSettings, AzureAdSettings, StoreSettings } from '#app/api/settings/types';
import { FeatureName } from '#app/core/config/feature-name';
import { outletFieldsOf } from '#app/registration/outlet-fields';
import { currentStoreId, storeSettingsOf } from '../context.ts';
import type { Place } from '../countries/place.ts';
import { languageOf, offeredIn, type Say, sayIn } from '../languages/index.ts';
import { on, onPublic } from '../routes.ts';
import type { Account, SeedOptions } from '../state.ts';

export interface SettingsState {
  /**
   * Its availableLanguages must hold at least one entry, because the first is what users without a
   * choice of their own get, and ownSettings throws when there is none.
   */
  settings: AppSettings;
  azureAdSettings: AzureAdSettings;
  /** The settings of every depot, and what single ones (by store id) have of their own. */
  storeSettings: StoreSettings;
  storeSettingsByStore: Record<string, StoreSettings>;
  /** By user name. */
  accountSettings: Record<string, Omit<AccountSettings, 'availableLanguages'>>;
}

/** Every other known feature is listed too, switched off. */
const activeFeatures: string[] = [
  FeatureName.AddReasonsByCustomerWhenCancelOrder,
  FeatureName.AddReasonsForPartialDelivery,
  FeatureName.BrandsPage,
  FeatureName.CancelOrder,
  FeatureName.ChangeEmailAddress,
  FeatureName.ChangePhoneNumber,
  FeatureName.ChangePhoneNumberVerificationSms,
  FeatureName.ConfirmedOrdersPageForDistributor,
  FeatureName.DeliveredOrdersStatisticsForCustomer,
  FeatureName.DisplayDriverDetails,
  FeatureName.EditOrder,
  FeatureName.EnableGPSTracking,
  FeatureName.EnableHomePageActiveBanner,
  FeatureName.EnableMassOrderUpload,
  FeatureName.EnableRating,
  FeatureName.ExtendedOrderDeliveryConfirmationFlow,
  FeatureName.Insights,
  FeatureName.LoyaltyProgram,
  FeatureName.LoyaltyProgramBalance,
  FeatureName.LoyaltyProgramTiers,
  FeatureName.OrderPaymentsProcessing,
  FeatureName.OrdersPageForGroupAccount,
  FeatureName.OrdersStatisticsForGroupAccount,
  FeatureName.OrderTemplates,
  FeatureName.PerformancePage,
  FeatureName.Pwa,
  FeatureName.Reorder,
  FeatureName.ReportOrderIssue,
  FeatureName.ShowAddress,
  FeatureName.ShowPromotionHistory,
  FeatureName.SmsResetPassword,
];

/**
 * The configuration code and the country are separate inputs. The code, CZ unless the options give
 * another, chooses the registration fields and in lower case becomes opcoId; formats, currency,
 * time zone and extra features come from the country. Texts made with say here are fixed in the
 * place's language and do not follow the reader.
 */
export function seedSettings(
  { country: configuration = 'CZ', firstLanguage }: SeedOptions,
  { country, say }: Place,
): SettingsState {
  const { currency, dateFormat, phone, timeZoneId } = country;
  // A country without a list of its own gets these three. The list serves the forms of group
  // accounts and of sales representatives alike.
  const { outletFields = ['OutletExternalId', 'OutletName', 'CustomerType'] } = country;
  // Moves the first language to the front and leaves the others in their order, since the sort is
  // stable: cs, en with en as first becomes en, cs. If that language is not offered, or none is
  // given, nothing moves. The sort works on a copy, so the country's list is untouched. The order
  // matters because the language in front is the default for readers.
  const availableLanguages = offeredIn(country)
    .toSorted((a, b) => Number(b === firstLanguage) - Number(a === firstLanguage))
    .map(languageOf);
  // Two of the four registration forms, for anonymous users and for customers who register
  // themselves, take their fields from here; below, just the names are sent.
  const fields = outletFieldsOf(configuration);
  // The country's settings are spread last, in the app's part and in the stores' part, so they win
  // over the defaults above them. The spread is shallow: a country that gives support, for
  // example, replaces that whole object and must supply all its fields. Features are listed once
  // per name, with duplicates removed by the set, and a country can switch on more of them but not
  // switch off one from the common list. The loyalty currency copies the normal one without symbol
  // or decimals.
  return {
    settings: {
      environment: 'QA',
      storefrontVersion: '3.1.0',
      themeVersion: '1.0.0',
      dateFormat,
      opcoId: configuration.toLowerCase(),
      timeZoneId,
      applicationInsightsInstrumentationKey: '',
      availableLanguages,
      features: [...new Set<string>(Object.values(FeatureName))].map((name) => ({
        name,
        isActive: [...activeFeatures, ...(country.features ?? [])].includes(name),
      })),
      phoneNumberFormats: [`${phone.prefix}|${phone.digits}`],
      topupCarriers: ['C1|Brisket Mobile', 'C2|Tellaro', 'Vox'],
      passwordOptions: {
        requireDigit: true,
        requireLowercase: true,
        requireUppercase: true,
        requireNonAlphanumeric: false,
        requiredLength: 8,
        requiredUniqueChars: 1,
      },
      passwordHistoryLength: 5,
      support: {
        displayContactSupportEmail: true,
        displayContactSupportPhone: true,
        contactSupportEmail: 'help@example.test',
        contactSupportPhone: '800-123-456',
        showSalesRepresentative: true,
      },
      analytics: {
        googleAnalyticsTrackingId: '',
        googleAnalyticsTagManagerId: '',
        googleAnalyticsEnvironment: '',
      },
      iosDownloadLink: '',
      androidDownloadLink: '',
      outletRegistrationFields: {
        anonymousUserFields: fields.anonymousUserFields.map(({ name }) => name),
        groupAccountFields: outletFields,
        salesRepresentativeFields: outletFields,
        customerSelfRegistration: fields.customerSelfRegistration.map(({ name }) => name),
      },
      isAnonymousUserOutletRegistrationEnabled: false,
      isGroupAccountOutletRegistrationEnabled: true,
      isCustomerSelfRegistrationEnabled: false,
      enableDisclaimerDuringCustomerSelfRegistration: true,
      showTermsAndConditionOnSignInFooter: true,
      showPrivacyLinkOnSignInFooter: true,
      enablePhoneNumberSelfRegistrationAsReferralCode: false,
      invalidateBrowserCache: false,
      cacheClearanceEffectiveTime: '',
      productRecommendationInterval: 0,
      skipDistributorSelection: true,
      enableDistributorChangePopUp: true,
      enableInStockQuickFilter: true,
      enableFavoriteQuickFilter: true,
      enableIsNonAlcoholicQuickFilter: true,
      enableHighProfitQuickFilter: true,
      enablePackageTypeQuickFilter: true,
      enablePriceRangeQuickFilter: true,
      enableBrandOwnerQuickFilter: true,
      allowToDownloadInvoicesDocument: true,
      enableTrackAndTraceOrderView: true,
      betaTesting: { userGroup: 'BETATESTERS' },
      zubCargoUserGroups: [],
      pricingIndicatorIndexes: [],
      ...country.settings,
    },
    azureAdSettings: { enabled: false },
    storeSettings: {
      inactiveSessionTimeout: 30,
      currencyFormat: currency,
      loyaltyCurrencyFormat: { ...currency, currencySymbol: '', decimalDigits: 0, showDecimalDigits: false },
      paymentMethods: [
        { code: '02', name: say('Cash on delivery') },
        {
          code: 'ONLINE',
          name: say('Pay online'),
          description: say('By card or bank transfer'),
          paymentHandlingOrderPhase: 'Checkout',
        },
      ],
      paymentMethodSelectionEnabled: false,
      allowUnfinishedPaymentsProcessing: true,
      minimumOrderQuantity: 0,
      productsPerPage: 30,
      recommendedProductsCount: 5,
      notificationForPromotionAndInsights: true,
      invalidateBrowserCache: false,
      cacheClearanceEffectiveTime: '',
      showFAQWhenChatBotNotActivated: true,
      orderSuggestion: true,
      showNewOrdersOnDistributorPortal: true,
      showOutletOuterIdOnCustomerProfilePage: true,
      showSmsNotificationInAccountProfile: true,
      isOwnedByBrevanto: true,
      showUnavailableDistributors: true,
      enableGridViewInCatalog: false,
      showPlusMinusButtonsForQuantityInput: true,
      exportSingleProduct: true,
      addReasonsByCustomerWhenCancelOrder: true,
      enableOrderExport: true,
      exportSingleOrder: true,
      showOfflineOrdersFilter: true,
      orderCancellationInterval: 30,
      showCancellationInformation: true,
      showCouponDiscount: true,
      showOrderCouponDiscount: true,
      orderRatingStatus: 'Delivered',
      ...country.storeSettings,
    },
    storeSettingsByStore: {},
    accountSettings: {},
  };
}

/**
 * The app and Azure settings are registered with onPublic. The account routes use on, as they need
 * the account to find what belongs to the user.
 */
export const settingsRoutes = [
  onPublic(settingsOperations.getSettings, ({ state }) => state.settings),
  onPublic(settingsOperations.getAzureAdSettings, ({ state }) => state.azureAdSettings),
  on(settingsOperations.getStoreSettings, (request) => {
    // The request names a depot, while settings are kept by store, so the depot is looked up for
    // its store id. If it is missing or unknown, the store of the current request is used.
    const named = request.query.get('fulfillmentCenterId');
    const depot = request.state.fulfillmentCenters.find(({ id }) => id === named);
    return storeSettingsOf(request.state, depot?.storeId ?? currentStoreId(request));
  }),
  on(accountOperations.getAccountSettings, ({ state, account }) => ({
    availableLanguages: state.settings.availableLanguages,
    ...ownSettings(state, account.user.userName),
  })),
  on(accountOperations.updateAccountSettings, ({ state, account, body }) => {
    // The language arrives as a code but is stored as a whole language object, so it is taken out
    // of the body before the rest is merged.
    const { currentLanguageCode, ...switches } = body;
    const { userName } = account.user;
    const before = ownSettings(state, userName);
    // Only an offered language can be chosen; any other code gives undefined and leaves the former
    // one in place.
    const chosen = state.settings.availableLanguages.find(
      (language) => language.code === currentLanguageCode,
    );
    // The order of the spreads matters: earlier values first, then the ones sent, so a request
    // that names one switch keeps the other. The first change also stores the defaults, and from
    // then on the user no longer depends on which language is listed first.
    state.accountSettings[userName] = {
      ...before,
      ...switches,
      currentLanguage: chosen ?? before.currentLanguage,
    };
    return {};
  }),
];

/**
 * Gives what the user has saved, or defaults with both notifications off. The defaults are made
 * anew on each call and not stored, so reading leaves the state as it was.
 */
function ownSettings(state: SettingsState, userName: string): Omit<AccountSettings, 'availableLanguages'> {
  const [first] = state.settings.availableLanguages;
  // Checked before the saved settings are looked at, so an empty language list fails for users
  // with a stored choice too.
  if (!first) throw new Error('The stand-in offers no language');
  return (
    state.accountSettings[userName] ?? {
      currentLanguage: first,
      enableEmailOrderNotifications: false,
      enableSmsOrderNotifications: false,
    }
  );
}

/**
 * Asks for no more than a state and perhaps an account, so a full request fits, and so does a bare
 * { state } where nobody is signed in, as in the refusals of registration.
 */
interface Reader {
  state: SettingsState;
  /** A visitor has no account, and begins with the first language. */
  account?: Account;
}

/** Code of the language that somebody reads. */
export const languageRead = ({ state, account }: Reader): string =>
  ownSettings(state, account?.user.userName ?? '').currentLanguage.code;

/**
 * The language is looked up when this is called, and the returned function keeps it. Call it for
 * each request instead of holding on to the result, or a later change of language goes unnoticed.
 */
export const sayTo = (reader: Reader): Say => sayIn(languageRead(reader));
