/*
 * Collects the reasons for a changed order and hands them back to whoever opened the dialog,
 * without sending anything itself. The shared reason choice does the picking and typing; this
 * component supplies the order's details and the listed reasons, and joins the answer into one
 * text. Confirming closes the dialog with that text as its result, while going back closes it with
 * none.
 */
import { Component, computed, inject, input } from '@angular/core';
import { TranslatePipe } from '@ngx-translate/core';
import type { Order } from '#app/api/orders/types';
import { injectTexts } from '#app/core/language/texts';
import { type GivenReasons, ReasonChoice } from '#app/order-details/index';
import { MarkedText } from '#app/ui/marked-text/marked-text';
import { ModalId } from '#app/ui/modals/modal-id';
import { ModalService } from '#app/ui/modals/modal-service';

/**
 * Ends in a dot because the keys are made by appending to it, in the class as well as in the
 * template.
 */
const texts = 'shared.modals.distributor-order-confirm-edit.';

/** Asks the distributor why it delivers something else than was ordered. The customer reads the answer. */
@Component({
  selector: 'kav-distributor-order-confirm-edit-modal',
  imports: [MarkedText, ReasonChoice, TranslatePipe],
  template: `
    <kav-reason-choice
      cancel="buttons.cancel"
      confirm="buttons.confirm"
      other="reasons.others"
      placeholder="textarea-placeholder"
      [needsOther]="true"
      [orderId]="order().id"
      [reasons]="reasons()"
      [texts]="texts"
      (back)="close()"
      (given)="confirm($event)"
    >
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
    </kav-reason-choice>
  `,
})
export class ConfirmEditModal {
  private readonly modalService = inject(ModalService);
  private readonly textOf = injectTexts();

  readonly order = input.required<Order>();

  protected readonly texts = texts;
  /**
   * The names are kept as literals so that the keys built from them can be checked by type.
   */
  protected readonly reasons = computed(() =>
    (['out-of-stock', 'promotion-ended', 'unable-requested-date'] as const).map((name) =>
      this.textOf(`${texts}reasons.${name}`),
    ),
  );

  /**
   * Passes no result, which is how the opener can tell going back from confirming.
   */
  protected close(): void {
    this.modalService.toggleModal(ModalId.distributorOrderConfirmEdit, false);
  }

  protected confirm({ listed, other }: GivenReasons): void {
    // The typed reason gets the label in front, so a reader can tell it from the listed ones. With
    // the label `Other`, a listed `Sold out` and the typed `Strike` become `Sold out|Other:
    // Strike`. Nothing typed adds no part and no bar.
    const own = other ? [`${this.textOf(`${texts}reasons.others`)}: ${other}`] : [];
    const distributorAdjustmentReason = [...listed, ...own].join('|');
    this.modalService.toggleModal(ModalId.distributorOrderConfirmEdit, false, {
      distributorAdjustmentReason,
    });
  }
}
