import { Component, inject, input } from '@angular/core';
import { Router } from '@angular/router';
import { TranslatePipe, TranslateService } from '@ngx-translate/core';
import { AnalyticService } from '#app/core/analytics/index';
import { ButtonComponent } from '#app/ui/button/button';
import { Icon } from '#app/ui/icon/icon';
import { ModalId } from '#app/ui/modals/modal-id';
import { ModalService } from '#app/ui/modals/modal-service';

/** Opens over the page on which the customer can choose another way to pay. */
@Component({
  selector: 'kav-payment-failed-modal',
  imports: [ButtonComponent, Icon, TranslatePipe],
  template: `
    <header class="modal__head">
      <h2 class="modal__title payment-failed__title">
        <kav-icon name="payment-failed" />
        {{ texts + 'title' | translate }}
      </h2>
    </header>
    <div class="modal__content">
      <p>{{ texts + 'content-1' | translate }}</p>
      @if (isBackInCart()) {
        <p>{{ 'payments.back-in-basket' | translate }}</p>
      }
      <p>{{ texts + 'content-2' | translate }}</p>
    </div>
    <footer class="modal__foot">
      <kav-button
        buttonType="button"
        modifier="rounded common responsive"
        [caption]="texts + 'button' | translate"
        (kavClick)="chooseAnother()"
      />
    </footer>
  `,
  styles: `
    .payment-failed__title {
      display: flex;
      align-items: center;
      gap: var(--space-2);
    }
    .payment-failed__title kav-icon {
      color: var(--color-wrong);
    }
  `,
})
export class PaymentFailedModal {
  private readonly analyticService = inject(AnalyticService);
  private readonly modalService = inject(ModalService);
  private readonly router = inject(Router);

  /** The order was taken back with its payment. */
  readonly isBackInCart = input.required<boolean>();

  protected readonly texts = 'shared.modals.payment-failed-pop.';

  constructor() {
    const translateService = inject(TranslateService);
    const message = ['content-1', 'content-2'].map(
      (part) => translateService.instant(this.texts + part) as string,
    );
    this.analyticService.sendPOPPaymentErrorEventInfo(message.join(''));
  }

  protected chooseAnother(): void {
    this.analyticService.ifSelectedAnotherPaymentEventInfo();
    this.modalService.toggleModal(ModalId.paymentFailed, false);
    // The customer may have gone elsewhere while the order was taken back.
    if (this.isBackInCart() && !this.router.url.startsWith('/checkout')) {
      void this.router.navigate(['/checkout']);
      return;
    }
    // On phones it lies far below the lines.
    document.getElementById('payment-method')?.scrollIntoView({ behavior: 'smooth', block: 'center' });
  }
}
