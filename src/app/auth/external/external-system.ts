/*
 * Takes the redirecturl parameter and goes one of three ways. An address of the client's own that
 * pageAfterSignIn accepts becomes a navigation of the router; one of a listed system is exchanged
 * for an address with a token and shown in a frame; anything else ends in the not-found view.
 */
import { Component, inject, signal } from '@angular/core';
import { DomSanitizer, SafeResourceUrl } from '@angular/platform-browser';
import { Router, RouterLink } from '@angular/router';
import { TranslatePipe } from '@ngx-translate/core';
import { Deployment } from '#app/core/config/deployment';
import { coverPage } from '#app/core/loader/cover-page';
import { readUrl } from '#app/core/routing/read-url';
import { pageAfterSignIn } from '#app/core/routing/sign-in-page';
import { Icon } from '#app/ui/icon/icon';
import { DeadLink } from './dead-link';
import { lowerCaseQuery } from './query';
import { SignedAddress } from './signed-address';
import { isTrustedSystem } from './trusted-system';

/** Shows another system inside the client. The customer's access token signs him in there. */
@Component({
  selector: 'kav-authentication-for-external-system',
  imports: [DeadLink, Icon, RouterLink, TranslatePipe],
  templateUrl: './external-system.html',
  styleUrl: './external-system.css',
})
export class ExternalSystem {
  private readonly deployment = inject(Deployment);
  private readonly router = inject(Router);
  private readonly sanitizer = inject(DomSanitizer);
  private readonly signedAddress = inject(SignedAddress);
  private readonly uncoverPage = coverPage({ mayGoOn: true });

  protected readonly iframeUrl = signal<SafeResourceUrl | null>(null);
  protected readonly isNotFound = signal(false);

  constructor() {
    const { redirecturl } = lowerCaseQuery();
    const ownPage = pageAfterSignIn(this.router, pathOnOwnHost(redirecturl));
    // replaceUrl keeps this page out of the history, so that going back does not redirect again.
    if (ownPage) void this.router.navigateByUrl(ownPage, { replaceUrl: true });
    else void this.open(redirecturl);
  }

  private async open(redirectUrl: unknown): Promise<void> {
    const { outsideSystems } = await this.deployment.read();
    // The check comes before the request, so no token is asked for on behalf of an unlisted
    // address.
    const address = isTrustedSystem(redirectUrl, outsideSystems)
      ? await this.signedAddress.of(redirectUrl)
      : null;
    this.uncoverPage();
    // Checked again, because the reply is a new address, and the sanitizer call below switches off
    // Angular's own check. Null is refused here as well.
    if (isTrustedSystem(address, outsideSystems))
      this.iframeUrl.set(this.sanitizer.bypassSecurityTrustResourceUrl(address));
    else this.isNotFound.set(true);
  }
}

/**
 * An address of the same origin with path /cart, query ?a=1 and hash #top gives '/cart?a=1#top';
 * another origin or an unreadable address gives undefined.
 */
function pathOnOwnHost(address: unknown): string | undefined {
  const url = readUrl(address);
  return url?.origin === location.origin ? url.pathname + url.search + url.hash : undefined;
}
