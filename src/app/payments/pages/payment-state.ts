import { Component, input } from '@angular/core';
import { RouterLink } from '@angular/router';
import { TranslatePipe } from '@ngx-translate/core';
import { BasePage, PageContent } from '#app/layout/index';

/**
 * All that the pages between an order and its payment show: what happens, or what went wrong and the way on. Such a page
 * acts as soon as it opens, so whoever leaves it replaces its address: the way back must not start it again.
 */
@Component({
  selector: 'kav-payment-state',
  imports: [BasePage, PageContent, RouterLink, TranslatePipe],
  template: `
    <kav-base-page [isMobileBarHidden]="true" [isNoSideBar]="true">
      <kav-content>
        @let state = error() ? 'error-state' : 'empty-state';
        <!-- The heading stays when something goes wrong: the keyboard goes on from there. -->
        <div [attr.role]="error() ? 'alert' : 'status'" [class]="state">
          <h1 [class]="state + '__title'">{{ (error() ? 'payments.not-started' : text()) | translate }}</h1>
          @if (error(); as error) {
            <p class="error-state__text">{{ error | translate }}</p>
            <a class="button button--rounded button--common" routerLink="/orders">
              <span class="button__caption">{{ 'shared.order-list.back-to-order' | translate }}</span>
            </a>
          } @else {
            <div [innerHTML]="markup()"></div>
          }
        </div>
      </kav-content>
    </kav-base-page>
  `,
})
export class PaymentState {
  /** Translation keys. */
  readonly text = input.required<string>();
  readonly error = input<string | null>();
  /** What a provider wants to say while the user waits; the framework takes out what could do harm. */
  readonly markup = input('');
}
