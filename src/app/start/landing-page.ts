import { Component, inject, Service } from '@angular/core';
import { Route, Router } from '@angular/router';
import { type CurrentUser, UserType } from '#app/api/security/types';
import { ConfigurationService } from '#app/core/config/configuration-service';
import { FeaturesService } from '#app/core/features/features-service';
import { ownPath } from '#app/core/routing/own-path';
import { pageAfterSignIn } from '#app/core/routing/sign-in-page';
import { Session } from '#app/core/session/session';

const emptyPage = '/opening';

@Component({ selector: 'kav-empty-page', template: '' })
class EmptyPage {}

/** Only a step between two pages; nobody comes here by an address. */
export const emptyPageRoute: Route = {
  path: emptyPage.slice(1),
  component: EmptyPage,
  canActivate: [
    () =>
      Boolean(inject(Router).currentNavigation()?.extras.skipLocationChange) || inject(Router).parseUrl('/'),
  ],
};

/** Where a user lands after a sign-in or after the choice of another outlet. */
@Service()
export class LandingPage {
  private readonly configurationService = inject(ConfigurationService);
  private readonly featuresService = inject(FeaturesService);
  private readonly router = inject(Router);
  private readonly session = inject(Session);
  /** Whom this tab has served. */
  private lastUserId?: string;

  /**
   * The page that came with the token, else the one that led to the sign-in, else the user's home. Where another user's
   * session has ended, there may be his order to pay.
   */
  after({ id, userType }: CurrentUser, homePageUrl: string): string {
    const isSameUser = id === (this.lastUserId ?? id);
    this.lastUserId = id;
    const { returnUrl } = this.router.parseUrl(this.router.url).queryParams;
    const registersOutlets =
      this.configurationService.getCurrentConfiguration() === 'NG' &&
      userType === UserType.SalesRepresentative;
    return (
      pageAfterSignIn(this.router, this.session.getToken()?.redirect_url) ??
      (isSameUser ? pageAfterSignIn(this.router, returnUrl) : undefined) ??
      (registersOutlets ? '/self-registration' : (ownPath(homePageUrl) ?? '/'))
    );
  }

  /** A page keeps its components when it is asked for again, so the way there leads over an empty one. */
  async showAnew(): Promise<void> {
    const { url } = this.router;
    const isSuggestion = url.includes('order-suggestions') && url.includes('outletId');
    const orderingPage = this.featuresService.DashboardHomePage ? '/ordering' : '/';
    await this.router.navigateByUrl(emptyPage, { skipLocationChange: true });
    await this.router.navigateByUrl(isSuggestion ? url.slice(0, url.lastIndexOf('?')) : orderingPage);
  }
}
