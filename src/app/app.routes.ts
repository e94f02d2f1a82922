import { inject } from '@angular/core';
import { Route, Router, Routes } from '@angular/router';
import { AuthGuard, isSignedOut } from '#app/core/guards/session-guards';
import { withTexts } from '#app/core/language/area-texts';
import { withNewestClient } from '#app/core/routing/new-client';
import { AuthWrapper } from './auth/frame/auth-wrapper';
import { signInRoutes } from './auth/routes';
import { FeatureStore } from './app.feature-store';
import { OfflineModeGuard } from './offline/offline-mode-guard';
import { NEXT_STEP } from './layout/frame/next-step';
import { openingRoute } from './start/landing-page';

/** Its texts and those of the home page are the shared ones. */
const frame = withTexts('shared', () => import('./layout/frame/layout').then((m) => m.Layout));

const nextStep = withTexts('next-step', () => import('./next-step/next-step').then((m) => m.NextStep));

/** A feature area, loaded on its first visit together with the side effects it relies on. */
const area = (path: string, load: () => Promise<Routes>, more: Partial<Route> = {}): Route => ({
  path,
  loadChildren: async () => {
    const features = inject(FeatureStore);
    const [routes] = await Promise.all([load(), features.start(), frame()]);
    return routes;
  },
  ...more,
});

const payingArea = (path: string, load: () => Promise<Routes>): Route =>
  area(path, load, { canActivate: [withNewestClient] });

/** Pages for visitors who are not signed in; they get by without the side effects of the features. */
const publicArea = (path: string, load: () => Promise<Routes>): Route => ({ path, loadChildren: load });

const account = withTexts('account', () => import('./account/routes'));
const auth = () => import('./auth/external-routes');
const cart = withTexts('cart-pages', () => import('./cart-pages/routes'));
const checkout = withTexts('checkout', () => import('./checkout/routes'));
const device = withTexts('device', () => import('./device/routes'));
const distributor = withTexts('distributor', () => import('./distributor/routes'));
const generalPages = withTexts('general-pages', () => import('./general-pages/routes'));
const home = withTexts('shared', () => import('./home/routes'));
const orderDetails = withTexts('order-details', () => import('./order-details/routes'));
const orderTools = withTexts('order-tools', () => import('./order-tools/routes'));
const orders = withTexts('orders', () => import('./orders/routes'));
const outletAndDepot = withTexts('outlet-and-depot', () => import('./outlet-and-depot/routes'));
const payments = withTexts('payments', () => import('./payments/routes'));
const performance = withTexts('performance', () => import('./performance/routes'));
const productListing = withTexts('product-listing', () => import('./product-listing/routes'));
const profile = withTexts('profile', () => import('./profile/routes'));
const registration = withTexts('registration', () => import('./registration/routes'));
const rewards = withTexts('rewards', () => import('./rewards/routes'));

const signInAndRegistration: Routes = [
  {
    path: '',
    component: AuthWrapper,
    children: [
      { path: 'account/sign-in', children: signInRoutes },
      { path: 'account/impersonate/:userId', canMatch: [isSignedOut], children: signInRoutes },
      publicArea('account', () => registration().then((m) => m.authAccountRoutes)),
      publicArea('self-registration', () => registration().then((m) => m.selfRegistrationRoutes)),
      publicArea('create-account', () => registration().then((m) => m.createAccountRoutes)),
      publicArea('customer-self-registration', () =>
        registration().then((m) => m.customerSelfRegistrationRoutes),
      ),
      publicArea('child-account-activated', () => registration().then((m) => m.childAccountActivatedRoutes)),
      publicArea('child-contact-registration', () =>
        registration().then((m) => m.childAccountActivationEmailRoutes),
      ),
    ],
  },
  publicArea('signin-oidc', () => auth().then((m) => m.signInOidcRoutes)),
  publicArea('external-authentication', () => auth().then((m) => m.externalAuthenticationRoutes)),
  publicArea('authentication-for-external-system', () =>
    auth().then((m) => m.authenticationForExternalSystemRoutes),
  ),
];

const catalogueAndOrders: Routes = [
  area('promotions', () => home().then((m) => m.promotionRoutes)),
  area('trends', () => home().then((m) => m.insightRoutes)),
  area('vouchers', () => cart().then((m) => m.vouchersRoutes)),
  area('brands', () => productListing().then((m) => m.brandsRoutes)),
  area('empties', () => cart().then((m) => m.emptiesRoutes)),
  area('order-upload-template', () => orderTools().then((m) => m.massOrderUploadRoutes)),
  area('orders', () => orders().then((m) => m.orderPageRoutes)),
  area('group-account-orders', () => orders().then((m) => m.groupAccountOrdersRoutes)),
  area('order-summary', () => orders().then((m) => m.orderSummaryRoutes)),
  area('pay-on-delivery-orders', () => orders().then((m) => m.payOnDeliveryOrdersRoutes)),
];

const accountAndPayments: Routes = [
  area('account-view', () => account().then((m) => m.accountViewPageRoutes)),
  area('profile', () => profile().then((m) => m.profileRoutes)),
  area('performance/sdip', () => performance().then((m) => m.performanceSdipRoutes)),
  area('performance/tlp', () => performance().then((m) => m.tlpRoutes)),
  area('performance/promotion-tracking', () => performance().then((m) => m.promotionTrackingRoutes)),
  area('performance', () => performance().then((m) => m.performanceRoutes)),
  area('open-invoices-history', () => account().then((m) => m.openInvoicesRoutes)),
  area('billing-document', () => account().then((m) => m.billingDocumentRoutes)),
  area('parent-account-management', () => account().then((m) => m.parentAccountManagementRoutes)),
  area('warehouses', () => outletAndDepot().then((m) => m.depotRoutes)),
  area('feedback', () => profile().then((m) => m.feedbackRoutes)),
  area('privacy-policy', () => profile().then((m) => m.privacyPolicyRoutes)),
  area('cookie-policy', () => profile().then((m) => m.cookiePolicyRoutes)),
  area('cart', () => cart().then((m) => m.cartRoutes)),
  area('failed/:orderNumber', () => payments().then((m) => m.failedRoutes)),
  payingArea('smart-field', () => payments().then((m) => m.smartFieldRoutes)),
  payingArea('payment-process', () => payments().then((m) => m.paymentProcessRoutes)),
  payingArea('retry-payment/:orderNumber', () => payments().then((m) => m.retryPaymentRoutes)),
  payingArea('apm-redirector/:orderNumber/payment-failed', () =>
    payments().then((m) => m.apmRedirectorRoutes),
  ),
  payingArea('apm-redirector/:orderNumber/process-apm', () => payments().then((m) => m.apmRedirectorRoutes)),
];

const mainArea = (path: string) =>
  area(path, () => home().then((m) => m.mainRoutes), { canActivate: [AuthGuard] });

/** The frame of signed-in users with all of its areas. It stays when one area follows another. */
const framedAreas = (homePath: string): Route => ({
  path: '',
  loadComponent: frame,
  providers: [{ provide: NEXT_STEP, useValue: nextStep }],
  children: [
    {
      path: '',
      pathMatch: 'full',
      // The dashboard, where it is the home page, stands outside. The query may name an outlet.
      redirectTo: ({ queryParams }) => inject(Router).createUrlTree(['/home'], { queryParams }),
    },
    mainArea(homePath),
    area('version', () => generalPages().then((m) => m.versionRoutes)),
    area('distributor', () => distributor().then((m) => m.distributorRoutes)),
    area('sales-rep', () => distributor().then((m) => m.salesRepRoutes)),
    area('vsm', () => distributor().then((m) => m.vsmRoutes)),
    { path: '', canActivate: [OfflineModeGuard], children: catalogueAndOrders },
    area('notifications', () => device().then((m) => m.notificationRoutes)),
    { path: '', canActivate: [OfflineModeGuard], children: accountAndPayments },
    area('thank-you/:orderNumber', () => orderDetails().then((m) => m.thankYouRoutes)),
    area('thank-you-page/:orderNumber', () => orderDetails().then((m) => m.thankYouPageRoutes)),
    payingArea('checkout', () => checkout().then((m) => m.checkoutRoutes)),
    area('order-templates', () => orderTools().then((m) => m.orderTemplateRoutes)),
    area('order-suggestions/:weekNumber', () => orderTools().then((m) => m.orderSuggestionsRoutes)),
    area('order-suggestions', () => orderTools().then((m) => m.orderSuggestionsRoutes)),
    area('rewards', () => rewards().then((m) => m.rewardsRoutes)),
    openingRoute,
  ],
});

/** Takes the place of the first route when the dashboard is the home page. */
export const dashboardRoutes: Routes = [
  area('home', () => home().then((m) => m.dashboardMainRoutes), { canActivate: [AuthGuard] }),
  framedAreas('ordering'),
];

/** The first match wins, so a longer path stands before the shorter one that it begins with. */
export const routes: Routes = [
  framedAreas('home'),
  ...signInAndRegistration,
  publicArea('select-country', () => device().then((m) => m.nativeRoutes)),
  area('digital-payment', () => payments().then((m) => m.digitalPaymentRoutes)),
  {
    path: 'ovaro-migration-error-screen',
    pathMatch: 'full',
    canActivate: [AuthGuard],
    loadComponent: () => generalPages().then((m) => m.OvaroMigration),
  },
  {
    path: 'login-failed',
    loadComponent: () => generalPages().then((m) => m.LoginFailed),
  },
  {
    path: '**',
    loadComponent: () => generalPages().then((m) => m.NotFound),
  },
];
