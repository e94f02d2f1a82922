import { Component, DestroyRef, inject } from '@angular/core';
import { ActivatedRoute, Router } from '@angular/router';
import { coverPage } from '#app/core/loader/cover-page';
import { PaymentRollbackService } from '../payment-rollback-service';
import { PaymentState } from './payment-state';

/** Providers send the user here after a failed payment, and so does the way back from their pages. */
@Component({
  selector: 'app-failed-payment-page',
  imports: [PaymentState],
  template: `<kav-payment-state text="payments.taking-back" />`,
})
export class FailedPayment {
  private readonly destroyRef = inject(DestroyRef);
  private readonly rollback = inject(PaymentRollbackService);
  private readonly router = inject(Router);

  constructor() {
    coverPage();
    const { paramMap } = inject(ActivatedRoute).snapshot;
    void this.giveUp(paramMap.get('orderNumber') ?? '', paramMap.get('targetPage'));
  }

  private async giveUp(orderNumber: string, targetPage: string | null): Promise<void> {
    const target = targetPage === 'payment-method' ? '/checkout/payment-method' : '/checkout';
    const { page } = await this.rollback.giveUp(orderNumber, target);
    if (!this.destroyRef.destroyed) await this.router.navigate(page, { replaceUrl: true });
  }
}
