import { inject, Service } from '@angular/core';
import { TranslateService } from '@ngx-translate/core';
import { OrderCreationService } from '#app/cart/index';
import { AnalyticService } from '#app/core/analytics/index';

/** Tells the frame how a payment went. Of a failed one it shows a banner, which is reported with its text. */
@Service()
export class PaymentOutcome {
  private readonly analyticService = inject(AnalyticService);
  private readonly orderCreationService = inject(OrderCreationService);
  private readonly translateService = inject(TranslateService);

  tell(hasFailed: boolean): void {
    this.orderCreationService.paymentFailedErrorFlag.next(hasFailed);
    if (!hasFailed) return;
    const banner = this.translateService.instant(
      'shared.modals.payment-failed-pop.error-banner-text',
    ) as string;
    this.analyticService.sendPOPPaymentErrorEventInfo(banner);
  }
}
