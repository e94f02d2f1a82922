/*
 * Wraps ReasonChoice for a partly missing order and closes with the chosen reasons as one text.
 * The sets from the opener are narrowed to the user's language before they are listed. Going back
 * closes without a result, so the opener can tell the two apart.
 */
import { Component, computed, inject, input } from '@angular/core';
import { Store } from '@ngrx/store';
import { TranslateService } from '@ngx-translate/core';
import type { OrderStatusReasonSet } from '#app/api/orders/requests';
import { selectCurrentLanguageCode } from '#app/core/settings/selectors';
import { ModalId } from '#app/ui/modals/modal-id';
import { ModalService } from '#app/ui/modals/modal-service';
import { reasonsIn } from '../cancel/rejection-reasons';
import type { GivenReasons } from '../reasons/chosen-reasons';
import { ReasonChoice } from '../reasons/reason-choice';

const texts = 'shared.modals.confirm-partial-delivery-modal.';

/** Asks why a part of an order is missing. */
@Component({
  selector: 'kav-confirm-partial-delivery-modal',
  imports: [ReasonChoice],
  template: `
    <kav-reason-choice
      confirm="confirm-button"
      [orderId]="orderId()"
      [reasons]="listed()"
      [texts]="texts"
      (back)="close()"
      (given)="answer($event)"
    />
  `,
})
export class PartialDeliveryModal {
  private readonly modalService = inject(ModalService);
  private readonly translateService = inject(TranslateService);
  private readonly language = inject(Store).selectSignal(selectCurrentLanguageCode);

  readonly orderId = input.required<string>();
  readonly reasons = input.required<readonly OrderStatusReasonSet[]>();

  /**
   * The template reaches only members of the class, so the constant is repeated here.
   */
  protected readonly texts = texts;
  /**
   * Only the texts go on, without their codes, and the list follows a change of language.
   */
  protected readonly listed = computed(() =>
    reasonsIn(this.reasons(), this.language()).map(({ text }) => text),
  );

  protected close(): void {
    this.modalService.toggleModal(ModalId.confirmPartialDeliveryModal, false);
  }

  /**
   * Joins the reasons with a bar, the customer's own words last and with a translated prefix. If
   * that prefix is 'Other: ', then 'Cold' and 'Late' with the words 'Wet' give 'Cold|Late|Other:
   * Wet'. Empty words add nothing, not even the prefix.
   */
  protected answer({ listed, other }: GivenReasons): void {
    const others = this.translateService.instant(`${texts}others`) as string;
    const reason = [...listed, ...(other ? [others + other] : [])].join('|');
    this.modalService.toggleModal(ModalId.confirmPartialDeliveryModal, false, { reason });
  }
}
