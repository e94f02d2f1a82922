/*
 * Tells the outcome of a coupon in one of two forms chosen by `isError`: success, or failure with
 * the terms of the coupon below the message. Title, message and button are translation keys picked
 * together in one computed value, so they change as a set. Both forms have the same single answer,
 * which closes the modal and leads to the cart only after a success.
 */
import { Component, computed, inject, input } from '@angular/core';
import { Router } from '@angular/router';
import { TranslatePipe } from '@ngx-translate/core';
import type { Coupon } from '#app/api/marketing/types';
import { ModalId } from '#app/ui/modals/modal-id';
import { ModalService } from '#app/ui/modals/modal-service';
import { Question } from '#app/ui/modals/question/question';

const texts = 'shared.modals.voucher-modal.';

/** Says that a coupon counts, or what it asks for when it does not. */
@Component({
  selector: 'kav-voucher-modal',
  imports: [Question, TranslatePipe],
  template: `
    <kav-question
      [confirm]="outcome().confirm"
      [text]="outcome().text"
      [textParameters]="{ voucherCode: usedVoucherItem().code, replacedCode: replacedCode() }"
      [title]="outcome().title"
      (answered)="goOn()"
    >
      @if (isError()) {
        <h3 class="terms__title">{{ '${texts}terms-title' | translate }}</h3>
        <p
          class="terms"
          [innerHTML]="
            usedVoucherItem().localizedPromotionDescription || ('${texts}message-coupon-invalid' | translate)
          "
        ></p>
      }
    </kav-question>
  `,
  styles: `
    .terms__title {
      margin-block-start: var(--space-4);
    }
    .terms {
      white-space: pre-line;
    }
  `,
})
export class VoucherModal {
  private readonly modalService = inject(ModalService);
  private readonly router = inject(Router);

  readonly usedVoucherItem = input.required<Coupon>();
  readonly isError = input.required<boolean>();
  readonly replacedCode = input.required<string>();

  /**
   * In the success form a non-empty `replacedCode` picks the message about a replaced coupon.
   * `CouponUse` passes '' when no coupon counted before or when the cart still holds the earlier
   * one, and that picks the plain message.
   */
  protected readonly outcome = computed(() =>
    this.isError()
      ? {
          title: `${texts}title-apply-fail`,
          text: `${texts}message-coupon-error`,
          confirm: `${texts}choose-another-voucher`,
        }
      : {
          title: `${texts}title-apply-success`,
          text: this.replacedCode() ? 'cart-pages.coupons.replaced' : `${texts}message-coupon-success`,
          confirm: `${texts}back-to-basket`,
        },
  );

  /**
   * After a failure the user stays on the page he is on, to choose another coupon.
   */
  protected goOn(): void {
    this.modalService.toggleModal(ModalId.voucherModal, false);
    if (!this.isError()) void this.router.navigateByUrl('/cart');
  }
}
