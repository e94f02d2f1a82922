import { accountOperations } from '#app/api/account/operations';
import { settingsOperations } from '#app/api/settings/operations';
import type {
  AccountSettings,
  AppSettings,
  AzureAdSettings,
  CurrencyFormat,
  Language,
  StoreSettings,
} from '#app/api/settings/types';
import { FeatureName } from '#app/core/config/feature-name';
import { outletFields } from '#app/registration/outlet-fields';
import { currentStoreId, storeSettingsOf } from '../context.ts';
import { on, onPublic } from '../routes.ts';
import type { SeedOptions } from '../state.ts';

export interface SettingsState {
  settings: AppSettings;
  azureAdSettings: AzureAdSettings;
  /** The settings of every centre, and what single ones (by store id) have of their own. */
  storeSettings: StoreSettings;
  storeSettingsByStore: Record<string, StoreSettings>;
  /** By user name. */
  accountSettings: Record<string, Omit<AccountSettings, 'availableLanguages'>>;
}

const languages: Language[] = [
  { code: 'cs-CZ', name: 'čeština (Česko)', isRightToLeft: false },
  { code: 'en-US', name: 'english (United States)', isRightToLeft: false },
  { code: 'ar-EG', name: 'العربية', isRightToLeft: true },
];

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

const crowns: CurrencyFormat = {
  format: 'n $',
  currencySymbol: 'Kč',
  decimalDigits: 2,
  showDecimalDigits: true,
  decimalSeparator: ',',
  groupSeparator: '\\s',
  groupSize: 3,
};

export function seedSettings({ firstLanguage }: SeedOptions): SettingsState {
  const availableLanguages = languages.toSorted(
    (a, b) => Number(b.code === firstLanguage) - Number(a.code === firstLanguage),
  );
  return {
    settings: {
      environment: 'QA',
      storefrontVersion: '3.1.0',
      themeVersion: '1.0.0',
      dateFormat: 'dd.MM.yyyy',
      opcoId: 'cz',
      timeZoneId: 'Europe/Prague',
      applicationInsightsInstrumentationKey: '',
      availableLanguages,
      features: [...new Set<string>(Object.values(FeatureName))].map((name) => ({
        name,
        isActive: activeFeatures.includes(name),
      })),
      phoneNumberFormats: ['+420|9'],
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
        anonymousUserFields: outletFields.anonymousUserFields.map(({ name }) => name),
        groupAccountFields: ['OutletExternalId', 'OutletName', 'CustomerType'],
        salesRepresentativeFields: ['OutletExternalId', 'OutletName', 'CustomerType'],
        customerSelfRegistration: outletFields.customerSelfRegistration.map(({ name }) => name),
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
    },
    azureAdSettings: { enabled: false },
    storeSettings: {
      inactiveSessionTimeout: 30,
      currencyFormat: crowns,
      loyaltyCurrencyFormat: { ...crowns, currencySymbol: '', decimalDigits: 0, showDecimalDigits: false },
      paymentMethods: [
        { code: '02', name: 'Cash on delivery' },
        {
          code: 'ONLINE',
          name: 'Pay online',
          description: 'By card or bank transfer',
          paymentHandlingOrderPhase: 'Checkout',
        },
      ],
      paymentMethodSelectionEnabled: false,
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
      orderRatingStatus: 'Delivered',
    },
    storeSettingsByStore: { 'store-2': { currencyFormat: { ...crowns, currencySymbol: 'CZK' } } },
    accountSettings: {},
  };
}

export const settingsRoutes = [
  onPublic(settingsOperations.getSettings, ({ state }) => state.settings),
  onPublic(settingsOperations.getAzureAdSettings, ({ state }) => state.azureAdSettings),
  on(settingsOperations.getStoreSettings, (request) =>
    storeSettingsOf(request.state, currentStoreId(request)),
  ),
  on(accountOperations.getAccountSettings, ({ state, account }) => ({
    availableLanguages: state.settings.availableLanguages,
    ...ownSettings(state, account.user.userName),
  })),
  on(accountOperations.updateAccountSettings, ({ state, account, body }) => {
    const { currentLanguageCode, ...switches } = body;
    const { userName } = account.user;
    const before = ownSettings(state, userName);
    const chosen = state.settings.availableLanguages.find(
      (language) => language.code === currentLanguageCode,
    );
    state.accountSettings[userName] = {
      ...before,
      ...switches,
      currentLanguage: chosen ?? before.currentLanguage,
    };
    return {};
  }),
];

export function ownSettings(
  state: SettingsState,
  userName: string,
): Omit<AccountSettings, 'availableLanguages'> {
  const [first] = state.settings.availableLanguages;
  if (!first) throw new Error('The stand-in offers no language');
  return (
    state.accountSettings[userName] ?? {
      currentLanguage: first,
      enableEmailOrderNotifications: false,
      enableSmsOrderNotifications: false,
    }
  );
}
