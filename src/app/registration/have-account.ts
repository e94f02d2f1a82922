/*
 * Shows a line with a link to the root address while the store says that nobody is signed in, and
 * renders nothing of it otherwise.
 */
import { Component, computed, inject, input } from '@angular/core';
import { RouterLink } from '@angular/router';
import { Store } from '@ngrx/store';
import { TranslatePipe } from '@ngx-translate/core';
import { selectAuthLoggedIn } from '#app/core/auth-state/selectors';
import { trackingData } from '#app/ui/bem';

/** Leads whoever need not register to the sign-in page. */
@Component({
  selector: 'kav-have-account',
  imports: [RouterLink, TranslatePipe],
  template: `
    @if (!isSignedIn()) {
      <p>
        {{ 'account.self-registration.have-account' | translate }}
        <a class="login__link" routerLink="/" [attr.data-tracking]="tracking()">
          {{ 'account.self-registration.login' | translate }}
        </a>
      </p>
    }
  `,
  host: { class: 'login__other' },
})
export class HaveAccount {
  readonly pageName = input<string>();

  /**
   * Null takes the data-tracking attribute off the link, so a page that passes no name, or an
   * empty one, leaves it unmarked.
   */
  protected readonly tracking = computed(() => {
    const pageName = this.pageName();
    return pageName ? trackingData('link_click', 'Login', pageName) : null;
  });
  protected readonly isSignedIn = inject(Store).selectSignal(selectAuthLoggedIn);
}
