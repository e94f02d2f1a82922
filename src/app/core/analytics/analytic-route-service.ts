/*
 * Reports a page view when a navigation ends, and again when the user or the features change while
 * a page is open. The page is found by walking the active routes for their `analytics` data, and
 * the record goes to AnalyticsDataLayer together with a description of the user. Smaller events of
 * the open page take the same walk through `sendOfPage`. While the layer is off, or where no route
 * names a page, nothing is sent.
 */
import { inject, Service } from '@angular/core';
import { ActivatedRouteSnapshot, NavigationEnd, Router } from '@angular/router';
import { createSelector, Store } from '@ngrx/store';
import { combineLatest, filter, map, startWith } from 'rxjs';
import type { CurrentUser } from '#app/api/security/types';
import { selectAuthUser } from '#app/core/auth-state/selectors';
import { Session } from '#app/core/session/session';
import { selectFeatures } from '#app/core/settings/selectors';
import { AnalyticsDataLayer } from './data-layer';
import { OptimizelyService } from './optimizely-service';

/**
 * Only its changes matter: the subscriber ignores the value and reads user and page anew.
 */
const selectReporting = createSelector({ features: selectFeatures, user: selectAuthUser });

/** The route data `analytics` of a page. */
export interface PageAnalytics {
  pageType: string;
  primaryCategory: string;
}

/** Tells the tag manager which page is open, and who has opened it. */
@Service()
export class AnalyticRouteService {
  private readonly router = inject(Router);
  private readonly store = inject(Store);
  private readonly user = this.store.selectSignal(selectAuthUser);
  private readonly layer = inject(AnalyticsDataLayer);
  private readonly optimizelyService = inject(OptimizelyService);
  private readonly session = inject(Session);

  /**
   * The subscription has no end of its own, so this is to be called once; a second call would
   * report each page twice.
   */
  loadAnalyticRouteEvent(): void {
    // Router events other than NavigationEnd give false, which holds back changes of the store
    // while a navigation runs. The start value covers a first navigation that ended before this
    // call.
    const arrived$ = this.router.events.pipe(
      map((event) => event instanceof NavigationEnd),
      startWith(this.router.lastSuccessfulNavigation() !== null),
    );
    combineLatest([arrived$, this.store.select(selectReporting)])
      .pipe(filter(([hasArrived]) => hasArrived))
      .subscribe(() => this.reportPage(this.currentPage()));
  }

  /** Also what opens without a navigation, where it counts as a page. */
  reportPage(page: PageAnalytics | undefined): void {
    if (!page || !this.layer.isOn) return;
    const user = this.user();
    // Without a user the key is left out altogether instead of being sent empty.
    const more = user ? { user: this.describe(user) } : {};
    this.layer.replacePage(page.pageType, page.primaryCategory, more);
    // Not awaited: the page report doesn't depend on the decision.
    void this.optimizelyService.reportDecision(page.pageType);
  }

  /** Somebody has moved a strip of recommendations, by its arrows or by hand. */
  sendScrollEvent(scrollType: 'arrow' | 'drag'): void {
    this.sendOfPage('recommender_scroll', { scroll_type: scrollType });
  }

  /**
   * The layer is cleared only after an event was really sent; otherwise its contents stay as they
   * are.
   */
  fastOrderModalEvents(event: 'fast_order_modal_view' | 'fast_order_modal_close'): void {
    if (this.sendOfPage(event)) this.layer.clear();
  }

  /**
   * Returns whether something was sent. `more` lands beside the event name within `events`, as
   * `scroll_type` does for a scroll.
   */
  private sendOfPage(event: string, more: object = {}): boolean {
    const page = this.layer.isOn && this.currentPage();
    if (!page) return false;
    const { application } = this.layer;
    this.layer.replace(event, { page, application, events: { event, ...more }, event });
    return true;
  }

  /** The deepest route that says what it is. */
  private currentPage(): PageAnalytics | undefined {
    // Goes from the root down the first children and keeps the last `analytics` it met. A child's
    // data wins over its parent's, and a child without any leaves the parent's in force.
    let page: PageAnalytics | undefined;
    let route: ActivatedRouteSnapshot | null = this.router.routerState.snapshot.root;
    for (; route; route = route.firstChild) {
      page = (route.routeConfig?.data?.['analytics'] as PageAnalytics | undefined) ?? page;
    }
    return page;
  }

  /**
   * Only the first address of the outlet counts. Empty texts of the outlet's classification and
   * channel fields become null through `||`, while a missing name or outer id stays undefined.
   */
  private describe({ id, userType, contact }: CurrentUser) {
    const outlet = contact?.outlet;
    const [address] = outlet?.addresses ?? [];
    return {
      userId: id,
      loginState: this.session.isAuthenticated() ? 1 : 0,
      companyType: outlet?.name,
      companyId: outlet?.outerId,
      region: address?.regionName ?? null,
      town: address?.city ?? null,
      outletClassification: outlet?.outletClassification || null,
      subChannel: outlet?.subChannel || null,
      channel: outlet?.channel || null,
      outletType: outlet?.outletType || null,
      customerType: outlet?.customerType || null,
      userType: userType ?? null,
    };
  }
}
