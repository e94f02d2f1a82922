import { Component, inject, input } from '@angular/core';
import { TranslatePipe } from '@ngx-translate/core';
import type { EVoucher } from '#app/api/vouchers/types';
import { ButtonComponent } from '#app/ui/button/button';
import { ModalId } from '#app/ui/modals/modal-id';
import { ModalService } from '#app/ui/modals/modal-service';

/** What a voucher is good for, and what it is not. */
@Component({
  selector: 'kav-rewards-voucher-tc-modal',
  imports: [ButtonComponent, TranslatePipe],
  template: `
    <header class="modal__head">
      <h2 class="modal__title">{{ 'rewards.terms-conditions' | translate }}</h2>
    </header>
    <div class="modal__content" tabindex="0" [innerHTML]="product().terms"></div>
    <footer class="modal__foot">
      <kav-button
        buttonType="button"
        modifier="rounded bordered"
        [caption]="'rewards.back' | translate"
        (kavClick)="close()"
      />
    </footer>
  `,
})
export class RewardsVoucherTcModal {
  private readonly modalService = inject(ModalService);

  readonly product = input.required<EVoucher>();

  protected close(): void {
    this.modalService.toggleModal(ModalId.rewardVoucherTC, false);
  }
}
