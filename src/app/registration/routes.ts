/*
 * Maps the addresses of registration, password recovery and account activation to pages whose code
 * is fetched when they are visited. The routes below /account are tried in order: while
 * isOtherSession holds, the first one takes every address; then comes the simplified registration
 * with its own guard, and last a parent that puts AnonymousOnlyGuard before recovery and
 * activation. Helper functions build the repeated shapes, one adding the analytics data and one
 * setting a form beside the page shown to somebody signed in.
 */
import { CanActivateFn, Route, Routes } from '@angular/router';
import { AnonymousOnlyGuard, isSignedOut } from '#app/core/guards/session-guards';
import {
  CustomerSelfRegistrationGuard,
  isOtherSession,
  SimplifiedSelfRegistrationGuard,
  TokenLinkGuard,
} from './guards';

/** The pages of a road report to the analytics under its one name. */
const road = (path: string, name: string, children: Routes): Route => ({
  path,
  data: { analytics: { pageType: name, primaryCategory: name } },
  children,
});

/**
 * In newAccount this is the second child with the same empty path: when isSignedOut keeps the
 * first from matching, the router goes on to this one.
 */
const otherSession = () => import('./other-session').then((m) => m.OtherSession);

/** Its end leads to the sign-in page, which would open the account of whoever is signed in here. */
const newAccount = (isOffered: CanActivateFn, loadComponent: Route['loadComponent']): Routes => [
  {
    path: '',
    canActivate: [isOffered],
    children: [
      { path: '', pathMatch: 'full', canMatch: [isSignedOut], loadComponent },
      { path: '', pathMatch: 'full', loadComponent: otherSession },
    ],
  },
];

/** Between the request for a new password and the password itself. */
const recoverySteps: Routes = [
  { path: 'email-sent', loadComponent: () => import('./recovery/email-sent').then((m) => m.EmailSent) },
  {
    path: 'otp-verification',
    // IdentityChoice navigates here by the full address under forgot-password, so a change of this
    // path must be made there too.
    loadComponent: () => import('./recovery/recovery-code-step').then((m) => m.RecoveryCodeStep),
  },
  {
    path: 'verify-identity',
    loadComponent: () => import('./recovery/verify-identity').then((m) => m.VerifyIdentity),
  },
  {
    path: 'missing-contact',
    loadComponent: () => import('./recovery/missing-contact').then((m) => m.MissingContact),
  },
  { path: 'we-are-sorry', loadComponent: () => import('./recovery/we-are-sorry').then((m) => m.WeAreSorry) },
];

/**
 * The recovery steps are spread into two roads, so the code page answers both at
 * forgot-password/otp-verification and at reset-password/otp-verification. RecoveryCodeStep tells
 * the two apart by the address. The change-password road has no such steps.
 */
const recovery: Routes = [
  road('forgot-password', 'forgot-password', [
    {
      path: '',
      pathMatch: 'full',
      loadComponent: () => import('./recovery/forgot-password').then((m) => m.ForgotPassword),
    },
    ...recoverySteps,
  ]),
  road('reset-password', 'reset-password', [
    {
      path: '',
      pathMatch: 'full',
      canActivate: [TokenLinkGuard],
      // ResetPassword names this address when it asks TokenLink for the query, and
      // RecoveryCodeStep leads here after an accepted code, so all must agree. The guard covers
      // this page only, not the steps beside it.
      loadComponent: () => import('./recovery/reset-password').then((m) => m.ResetPassword),
    },
    ...recoverySteps,
  ]),
  road('change-password', 'change-password', [
    {
      path: '',
      pathMatch: 'full',
      loadComponent: () => import('./recovery/change-password').then((m) => m.ChangePassword),
    },
  ]),
];

const activation: Routes = [
  road('activate', 'account activation', [
    {
      path: '',
      pathMatch: 'full',
      canActivate: [TokenLinkGuard],
      // RecoveryCodeStep also leads here, with userId and token in the query, when its own query
      // has activateBySms.
      loadComponent: () => import('./activation/activate').then((m) => m.Activate),
    },
    {
      path: 'sms',
      loadComponent: () => import('./activation/activate-via-sms').then((m) => m.ActivateViaSms),
    },
    {
      path: 'otp-verification',
      loadComponent: () =>
        import('./activation/activate-sms-verification').then((m) => m.ActivateSmsVerification),
    },
  ]),
  {
    path: 'activation/thank-you',
    // This page and the next stand outside the road, so they do not get its analytics data.
    loadComponent: () => import('./activation/new-activation').then((m) => m.NewActivation),
  },
  {
    path: 'activation/resend-activation',
    loadComponent: () => import('./activation/resend-email-sent').then((m) => m.ResendEmailSent),
  },
];

/** Below /account. */
export const authAccountRoutes: Routes = [
  {
    path: '',
    canMatch: [isOtherSession],
    children: [{ path: '**', loadComponent: otherSession }],
  },
  {
    path: 'simplified-customer-self-registration',
    children: newAccount(SimplifiedSelfRegistrationGuard, () =>
      import('./simplified/simplified-registration').then((m) => m.SimplifiedRegistration),
    ),
  },
  {
    path: '',
    canActivate: [AnonymousOnlyGuard],
    children: [...recovery, ...activation, { path: 'self-registration', pathMatch: 'full', redirectTo: '/' }],
  },
];

/**
 * Shared by both lists below. It matches only when nothing is left of the address, so
 * 'confirmation' goes to its own route.
 */
const outletRegistration: Route = {
  path: '',
  pathMatch: 'full',
  loadComponent: () => import('./outlet/outlet-registration').then((m) => m.OutletRegistration),
};

export const createAccountRoutes: Routes = [outletRegistration];

export const selfRegistrationRoutes: Routes = [
  outletRegistration,
  {
    path: 'confirmation',
    canActivate: [TokenLinkGuard],
    // Needs the token link, unlike the registration form in the same list.
    loadComponent: () => import('./outlet/registration-confirmation').then((m) => m.RegistrationConfirmation),
  },
];

/**
 * The guard stands on the parent that newAccount builds, so it covers the form as well as the page
 * for another session.
 */
export const customerSelfRegistrationRoutes = newAccount(CustomerSelfRegistrationGuard, () =>
  import('./customer/customer-registration').then((m) => m.CustomerRegistration),
);

export const childAccountActivationEmailRoutes: Routes = [
  {
    path: '',
    pathMatch: 'full',
    canActivate: [TokenLinkGuard],
    loadComponent: () =>
      import('./child-contact/child-account-activation-email').then((m) => m.ChildAccountActivationEmail),
  },
];

/**
 * ResetPassword leads here after it has made TokenLink forget the link, so this page must not
 * depend on a token, and no TokenLinkGuard stands before it.
 */
export const childAccountActivatedRoutes: Routes = [
  {
    path: '',
    pathMatch: 'full',
    loadComponent: () =>
      import('./child-contact/child-account-activated').then((m) => m.ChildAccountActivated),
  },
];
