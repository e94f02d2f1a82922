/*
 * Turns the page's inputs, the stored error codes and the responses of the order service into at
 * most a handful of alerts. The country's rule on simulating prices splits the logic: with it,
 * warnings, errors and acceptance count; without it, only the plain success and failure inputs do.
 * A failed payment is shown apart from that rule, on wide screens only. Warnings have two sources,
 * and the later one wins.
 */
import { Component, computed, inject, input, linkedSignal } from '@angular/core';
import { takeUntilDestroyed, toSignal } from '@angular/core/rxjs-interop';
import { Store } from '@ngrx/store';
import { skip } from 'rxjs';
import { OrderCreationService } from '#app/cart/index';
import { selectOrderSimulationErrorCodes } from '#app/order-history/index';
import { injectCountryRules } from '#app/core/country/inject-country-rules';
import { StandingPage } from '#app/core/router-state/standing-page';
import { AlertComponent } from '#app/ui/alert/alert';
import { ScreenDimensionService } from '#app/ui/screen/screen-dimension-service';

/** What the back office thinks of the order, and whether its payment has failed. */
@Component({
  selector: 'kav-simulation-banner',
  imports: [AlertComponent],
  template: `
    @if (shownWarnings().length) {
      <kav-alert [message]="{ type: 'warning', errors: shownWarnings() }" />
    }
    @if (isGood()) {
      <kav-alert [message]="{ type: 'success', info: ['cart.summary-page.order-simulation-success'] }" />
    }
    @if (isBad()) {
      <kav-alert [message]="{ type: 'error', info: ['cart.summary-page.order-simulation-failure'] }" />
    }
    @if (shownErrors().length) {
      <kav-alert [message]="{ type: 'error', errors: shownErrors() }" />
    }
    @if (hasPaymentFailed() && isWide()) {
      <kav-alert
        [message]="{ type: 'error', info: ['shared.modals.payment-failed-pop.error-banner-text'] }"
      />
    }
  `,
})
export class SimulationBanner {
  private readonly orderCreationService = inject(OrderCreationService);
  private readonly errorCodes = inject(Store).selectSignal(selectOrderSimulationErrorCodes);
  private readonly response = toSignal(this.orderCreationService.currentResponse);
  private readonly url = inject(StandingPage).url;
  /**
   * Fixed at creation, since it follows from the country; the computed values below branch on it.
   */
  private readonly hasTaxes = injectCountryRules().maySimulatePrices;

  readonly hasSucceeded = input(false);
  readonly hasFailed = input(false);
  readonly hasSucceededWithTaxes = input(false);
  readonly errors = input<readonly string[]>();
  readonly warnings = input<readonly string[]>();

  protected readonly isWide = inject(ScreenDimensionService).upLg;
  protected readonly hasPaymentFailed = toSignal(this.orderCreationService.paymentFailedErrorFlag);

  /** Whoever spoke last: the page or the back office. */
  private readonly latestWarnings = linkedSignal(() => this.warnings() ?? []);
  /**
   * Codes that hold both 'ExternalPriceChange' and 'CartValidationError' do not count as accepted,
   * unless the latest response has succeeded.
   */
  private readonly isAccepted = computed(() => {
    const codes = this.errorCodes();
    // A changed price alone is no reason against an order.
    const isOnlyPrice = codes.includes('ExternalPriceChange') && !codes.includes('CartValidationError');
    return Boolean(this.response()?.taxDetails.succeeded) || isOnlyPrice;
  });

  protected readonly shownWarnings = computed(() => (this.hasTaxes ? this.latestWarnings() : []));
  /**
   * Success reported by the page or acceptance by the back office each suffice to hide the page's
   * errors, even while the input still holds them.
   */
  protected readonly shownErrors = computed(() =>
    this.hasTaxes && !this.hasSucceededWithTaxes() && !this.isAccepted() ? (this.errors() ?? []) : [],
  );
  protected readonly isBad = computed(() => !this.hasTaxes && this.hasFailed());
  /**
   * With simulated prices a wide screen trusts the page's input. A narrow one works it out from
   * the acceptance, and only on addresses containing '/checkout', so the same order may show no
   * success elsewhere.
   */
  protected readonly isGood = computed(() => {
    if (!this.hasTaxes) return this.hasSucceeded();
    return this.isWide()
      ? this.hasSucceededWithTaxes()
      : this.isAccepted() && this.url().includes('/checkout');
  });

  constructor() {
    // The first emission is skipped so that a response already held at creation does not overwrite
    // the page's warnings. Later ones replace them, and a response that is missing empties the
    // list. A new value of the `warnings` input takes over again, because the linked signal is
    // then computed afresh.
    this.orderCreationService.currentResponse
      .pipe(skip(1), takeUntilDestroyed())
      .subscribe((response) => this.latestWarnings.set(response?.taxDetails.warnings ?? []));
  }
}
