import { Component, computed, inject } from '@angular/core';
import { Store } from '@ngrx/store';
import { UserType } from '#app/api/security/types';
import { selectUserType } from '#app/core/auth-state/selectors';
import { injectCountryRules } from '#app/core/country/inject-country-rules';
import { currentMinute } from '#app/core/dates/current-minute';
import { routerUrlSelector } from '#app/core/router-state/router-state';
import { MarkedText } from '#app/ui/marked-text/marked-text';
import { isCutOffNear } from './cut-off-times';

const orderingPages = ['/brands/all', '/checkout', '/cart', '/ordering'];

/** Reminds customers while they order until when an order still makes the next delivery. */
@Component({
  selector: 'kav-cut-off',
  imports: [MarkedText],
  template: `
    @if (isShown()) {
      <p class="header__cut-off">
        <kav-marked-text text="shared.header.cut-off-message" [values]="{ time: '17:00' }" />
      </p>
    }
  `,
})
export class CutOff {
  private readonly tellsCutOff = injectCountryRules().tellsCutOff;
  private readonly url = inject(Store).selectSignal(routerUrlSelector);
  private readonly userType = inject(Store).selectSignal(selectUserType);
  private readonly now = currentMinute();

  protected readonly isShown = computed(
    () =>
      this.tellsCutOff &&
      this.userType() === UserType.Customer &&
      orderingPages.includes(this.url()) &&
      isCutOffNear(this.now()),
  );
}
