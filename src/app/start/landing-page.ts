import { DOCUMENT, inject, Service } from '@angular/core';
import { Route, Router } from '@angular/router';
import { type CurrentUser, UserType } from '#app/api/security/types';
import { StorageKey } from '#app/core/config/storage-key';
import { injectCountryRules } from '#app/core/country/inject-country-rules';
import { FeaturesService } from '#app/core/features/features-service';
import { loadPage } from '#app/core/routing/load-page';
import { ownPath } from '#app/core/routing/own-path';
import { pageAfterSignIn } from '#app/core/routing/sign-in-page';
import { keptWork } from '#app/core/session/kept-work';
import { Session } from '#app/core/session/session';

const opening = 'opening';

/** A page with unsaved work asks before it is left, and its user may stay. */
export const openingRoute: Route = {
  path: opening,
  canActivate: [() => inject(LandingPage).load()],
  children: [],
};

/** Where a user lands after a sign-in or after the choice of another outlet. */
@Service()
export class LandingPage {
  private readonly document = inject(DOCUMENT);
  private readonly featuresService = inject(FeaturesService);
  private readonly router = inject(Router);
  private readonly salesRepsOnlyRegister = injectCountryRules().salesRepsOnlyRegister;
  private readonly session = inject(Session);
  /** Whom this tab has served. */
  private lastUserId?: string;
  private namesOutlet = false;

  /**
   * The page that came with the token, else the one that led to the sign-in, else the user's home. Where another user's
   * session has ended, there may be his order to pay.
   */
  after({ id, userType }: CurrentUser, homePageUrl: string): string {
    const isSameUser = id === (this.lastUserId ?? id);
    this.lastUserId = id;
    const { returnUrl } = this.router.parseUrl(this.router.url).queryParams;
    const registersOutlets = this.salesRepsOnlyRegister && userType === UserType.SalesRepresentative;
    return (
      pageAfterSignIn(this.router, this.session.getToken()?.redirect_url) ??
      (isSameUser ? pageAfterSignIn(this.router, returnUrl) : undefined) ??
      (registersOutlets ? '/self-registration' : (ownPath(homePageUrl) ?? '/'))
    );
  }

  /** The new page names an outlet that another tab has chosen, also where that is the last one again by then. */
  async openAfresh(namesOutlet = false): Promise<void> {
    this.namesOutlet = namesOutlet;
    await this.router.navigateByUrl(opening);
  }

  load(): Promise<never> {
    // Every outlet differs from it.
    if (this.namesOutlet) keptWork<string>(StorageKey.outletOfTab).keep('none');
    const { url } = this.router;
    const isSuggestion = url.includes('order-suggestions') && url.includes('outletId');
    const orderingPage = this.featuresService.DashboardHomePage ? '/ordering' : '/';
    loadPage(this.document, isSuggestion ? url.slice(0, url.lastIndexOf('?')) : orderingPage);
    // This page ends here.
    return new Promise<never>(() => undefined);
  }
}
