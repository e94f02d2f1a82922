import { Route, Routes } from '@angular/router';
import { AnonymousOnlyGuard } from '#app/core/guards/session-guards';
import { NotBuilt } from '#app/general-pages/index';
import { CustomerSelfRegistrationGuard, SimplifiedSelfRegistrationGuard } from './guards';

/** The pages of a road report to the analytics under its one name. */
const road = (path: string, name: string, children: Routes): Route => ({
  path,
  data: { analytics: { pageType: name, primaryCategory: name } },
  children,
});

/** Between the request for a new password and the password itself. */
const recoverySteps: Routes = [
  { path: 'email-sent', component: NotBuilt },
  { path: 'otp-verification', component: NotBuilt },
  { path: 'verify-identity', component: NotBuilt },
  { path: 'missing-contact', component: NotBuilt },
  { path: 'we-are-sorry', component: NotBuilt },
];

/** Below /account. */
export const authAccountRoutes: Routes = [
  {
    path: '',
    canActivate: [AnonymousOnlyGuard],
    children: [
      road('forgot-password', 'forgot-password', [{ path: '', component: NotBuilt }, ...recoverySteps]),
      road('reset-password', 'reset-password', [{ path: '', component: NotBuilt }, ...recoverySteps]),
      road('change-password', 'change-password', [{ path: '', component: NotBuilt }]),
      road('activate', 'account activation', [
        { path: '', component: NotBuilt },
        { path: 'sms', component: NotBuilt },
        { path: 'otp-verification', component: NotBuilt },
      ]),
      { path: 'activation/thank-you', component: NotBuilt },
      { path: 'activation/resend-activation', component: NotBuilt },
      { path: 'self-registration', pathMatch: 'full', redirectTo: '/' },
      {
        path: 'simplified-customer-self-registration',
        canActivate: [SimplifiedSelfRegistrationGuard],
        loadComponent: () =>
          import('./simplified/simplified-registration').then((m) => m.SimplifiedRegistration),
      },
    ],
  },
];

const outletRegistration: Route = {
  path: '',
  pathMatch: 'full',
  loadComponent: () => import('./outlet/outlet-registration').then((m) => m.OutletRegistration),
};

export const createAccountRoutes: Routes = [outletRegistration];

export const selfRegistrationRoutes: Routes = [
  outletRegistration,
  {
    path: ':requestId',
    loadComponent: () => import('./outlet/registration-confirmation').then((m) => m.RegistrationConfirmation),
  },
];

export const customerSelfRegistrationRoutes: Routes = [
  {
    path: '',
    pathMatch: 'full',
    canActivate: [CustomerSelfRegistrationGuard],
    loadComponent: () => import('./customer/customer-registration').then((m) => m.CustomerRegistration),
  },
];

export const childAccountActivationEmailRoutes: Routes = [{ path: ':requestId', component: NotBuilt }];

export const childAccountActivatedRoutes: Routes = [{ path: '', pathMatch: 'full', component: NotBuilt }];
