/*
 * Shows the cookie policy supplied by LegalAgreementService as HTML under a fixed title. Content
 * wins over failure: the retry block appears when there is no text to show and the request for the
 * policy has failed. Until either happens, the title stands alone.
 */
import { Component, inject } from '@angular/core';
import { toSignal } from '@angular/core/rxjs-interop';
import { TranslatePipe } from '@ngx-translate/core';
import { find, map } from 'rxjs';
import { BasePage, PageContent } from '#app/layout/index';
import { LegalAgreementService } from '#app/legal/index';
import { BackButton } from '#app/ui/back-button/back-button';
import { FailedLoad } from '#app/ui/empty-state/failed-load';

/** What the client keeps in the browser. A newer version waits for the next visit, so that nobody loses the line. */
@Component({
  selector: 'app-cookie',
  imports: [BackButton, BasePage, FailedLoad, PageContent, TranslatePipe],
  template: `
    <kav-base-page [isNoSideBar]="true">
      <kav-back-button />
      <kav-content>
        <h1>{{ 'account.cookie.title' | translate }}</h1>
        @if (content(); as content) {
          <div class="document stack" [innerHTML]="content"></div>
        } @else if (documents.hasFailed('getCookiePolicy')) {
          <kav-failed-load pageName="Cookie policy" (tryAgain)="documents.loadAgain()" />
        }
      </kav-content>
    </kav-base-page>
  `,
  styles: `
    .document {
      max-inline-size: 42rem;
      margin-block-start: var(--space-4);
    }
  `,
})
export class CookiePage {
  protected readonly documents = inject(LegalAgreementService);
  /**
   * Skips documents without content and ends at the first that has some, so the text does not
   * change under the reader. The signal is undefined until then, and stays so if the stream
   * completes without a match.
   */
  protected readonly content = toSignal(
    this.documents.currentCookiePolicy$.pipe(
      find((document) => Boolean(document?.content)),
      map((document) => document?.content),
    ),
  );
}
