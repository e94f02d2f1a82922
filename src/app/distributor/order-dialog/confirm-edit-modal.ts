import { Component, computed, inject, input, signal } from '@angular/core';
import { TranslatePipe } from '@ngx-translate/core';
import type { Order } from '#app/api/orders/types';
import { injectTexts } from '#app/core/language/texts';
import { noReasons, ReasonFields } from '#app/order-details/index';
import { ButtonComponent } from '#app/ui/button/button';
import { MarkedText } from '#app/ui/marked-text/marked-text';
import { ModalId } from '#app/ui/modals/modal-id';
import { ModalService } from '#app/ui/modals/modal-service';

const texts = 'shared.modals.distributor-order-confirm-edit.';

/** Asks the distributor why it delivers something else than was ordered. The customer reads the answer. */
@Component({
  selector: 'kav-distributor-order-confirm-edit-modal',
  imports: [ButtonComponent, MarkedText, ReasonFields, TranslatePipe],
  template: `
    <div class="modal__head">
      <h2 class="modal__title">{{ texts + 'title' | translate }}</h2>
    </div>
    <div class="modal__content stack">
      <div>
        <p>
          {{ texts + 'order-number' | translate }} <b>{{ order().number }}</b>
        </p>
        <p>
          <kav-marked-text [text]="texts + 'deliver-to'" [values]="{ name: order().outletName }" />
          @if (order().outletOuterId; as id) {
            ({{ id }})
          }
        </p>
        <p>
          <kav-marked-text [text]="texts + 'ordered-by'" [values]="{ name: order().customerName }" />
        </p>
      </div>
      <p>
        <b>{{ texts + 'note-title' | translate }}</b> {{ texts + 'note-content' | translate }}
      </p>
      <kav-reason-fields
        [legend]="texts + 'reasons-title'"
        [otherReason]="texts + 'reasons.others'"
        [placeholder]="texts + 'textarea-placeholder'"
        [reasons]="reasons()"
        [(chosen)]="chosen"
      />
    </div>
    <div class="modal__foot">
      <kav-button
        buttonType="button"
        modifier="rounded bordered responsive"
        [caption]="texts + 'buttons.cancel' | translate"
        (kavClick)="close()"
      />
      <kav-button
        buttonType="button"
        modifier="rounded common responsive"
        [caption]="texts + 'buttons.confirm' | translate"
        [disabled]="!isReady()"
        (kavClick)="confirm()"
      />
    </div>
  `,
})
export class ConfirmEditModal {
  private readonly modalService = inject(ModalService);
  private readonly textOf = injectTexts();

  readonly order = input.required<Order>();

  protected readonly texts = texts;
  protected readonly reasons = computed(() =>
    ['out-of-stock', 'promotion-ended', 'unable-requested-date'].map((name) =>
      this.textOf(`${texts}reasons.${name}`),
    ),
  );
  protected readonly chosen = signal(noReasons);
  protected readonly isReady = computed(() => {
    const { hasOther, listed, other } = this.chosen();
    return hasOther ? Boolean(other.trim()) : listed.length > 0;
  });

  protected close(): void {
    this.modalService.toggleModal(ModalId.distributorOrderConfirmEdit, false);
  }

  protected confirm(): void {
    const { hasOther, listed, other } = this.chosen();
    const own = hasOther ? [`${this.textOf(`${texts}reasons.others`)}: ${other.trim()}`] : [];
    const distributorAdjustmentReason = [...listed, ...own].join('|');
    this.modalService.toggleModal(ModalId.distributorOrderConfirmEdit, false, {
      distributorAdjustmentReason,
    });
  }
}
