/*
 * Builds the area's route lists through one helper, which gives each page its guards, its lazily
 * loaded component and its report data. The paths are relative to wherever a list is mounted, and
 * the empty one is its first page.
 */
import { CanActivateFn, Route, Routes } from '@angular/router';
import {
  AuthGuard,
  orderingGuards,
  portalGuards,
  signedInGuards,
  StoreSettingsLoadedGuard,
} from '#app/core/guards/guards';

/**
 * Shared by the loyalty and the promotion tracking pages, so a change here reaches both.
 */
const trackingGuards: CanActivateFn[] = [AuthGuard, ...portalGuards, StoreSettingsLoadedGuard];

/** The loyalty programme has no name in the reports, and counts as no page there. */
const page = (
  path: string,
  pageType: string | null,
  loadComponent: Route['loadComponent'],
  canActivate: CanActivateFn[],
  data: object = {},
): Route => ({
  path,
  pathMatch: 'full',
  loadComponent,
  canActivate,
  data: pageType ? { ...data, analytics: { pageType, primaryCategory: pageType } } : data,
});

/**
 * One component serves the active and the past programmes; the `status` in the route's data is
 * what differs.
 */
const programs = () => import('./tracking/programs-page').then((m) => m.ProgramsPage);

export const performanceRoutes: Routes = [
  page(
    '',
    'performance',
    () => import('./figures/performance-page').then((m) => m.PerformancePage),
    orderingGuards,
  ),
];
export const performanceSdipRoutes: Routes = [
  page('', 'sdip', () => import('./sdip/sdip-page').then((m) => m.SdipPage), signedInGuards),
];
/**
 * With null as the page type, the data holds no `analytics` entry at all.
 */
export const tlpRoutes: Routes = [
  page('', null, () => import('./tlp/tlp-main').then((m) => m.TlpMain), trackingGuards),
  page('on-going', null, () => import('./tlp/tlp-on-going').then((m) => m.TlpOnGoing), trackingGuards),
  page('history', null, () => import('./tlp/tlp-history').then((m) => m.TlpHistory), trackingGuards),
];
/**
 * Paths must match whole, so 'program-details' doesn't take the address of the mechanics page, and
 * the order of the two is free.
 */
export const promotionTrackingRoutes: Routes = [
  page('', 'promotion-tracking', programs, trackingGuards, { status: 'Active' }),
  page('history', 'promotiontrack-history', programs, trackingGuards, { status: 'History' }),
  page(
    'program-details',
    'promotiontrack-program-details',
    () => import('./tracking/program-page').then((m) => m.ProgramPage),
    trackingGuards,
  ),
  page(
    'program-details/promotion-mechanics',
    'promotiontrack-promotion-mechanics',
    () => import('./tracking/mechanics-page').then((m) => m.MechanicsPage),
    trackingGuards,
  ),
];
