import { inject, Service } from '@angular/core';
import { Router } from '@angular/router';
import { OfflineOrders } from '#app/cart/index';
import { pathOf } from '#app/core/routing/path-of';
import { ModalId } from '#app/ui/modals/modal-id';
import { ModalService } from '#app/ui/modals/modal-service';

/** Only the customer knows whether his text message has gone. Until he says so, the cart is neither his nor ordered. */
@Service()
export class SmsQuestion {
  private readonly modalService = inject(ModalService);
  private readonly offlineOrders = inject(OfflineOrders);
  private readonly router = inject(Router);

  async ask(): Promise<void> {
    const answer = await this.modalService.ask(ModalId.confirmationModelCommon, {
      title: 'offline.sms.title',
      content: 'offline.sms.text',
      cancel: 'offline.sms.no',
      confirm: 'offline.sms.yes',
    });
    if (!answer) return;
    this.offlineOrders.endSms(answer.isAgreed);
    // With the order, the cart has gone.
    if (answer.isAgreed && pathOf(this.router.url) === '/checkout') void this.router.navigateByUrl('/');
  }
}
