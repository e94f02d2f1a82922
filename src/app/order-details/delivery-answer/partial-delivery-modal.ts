import { Component, computed, inject, input } from '@angular/core';
import { toSignal } from '@angular/core/rxjs-interop';
import { Store } from '@ngrx/store';
import { TranslateService } from '@ngx-translate/core';
import type { ConfirmOrderDeliveryRequest } from '#app/api/orders/requests';
import { selectCurrentLanguageCode } from '#app/core/settings/selectors';
import { ModalId } from '#app/ui/modals/modal-id';
import { ModalService } from '#app/ui/modals/modal-service';
import { reasonsIn } from '../cancel/rejection-reasons';
import { OrderAnswers } from '../order-answers';
import { ChosenReasons, ReasonChoice } from './reason-choice';

/** Asks why a part of an order is missing, and answers with the request that also says so. */
@Component({
  selector: 'kav-confirm-partial-delivery-modal',
  imports: [ReasonChoice],
  template: `
    <kav-reason-choice
      confirm="confirm-button"
      texts="shared.modals.confirm-partial-delivery-modal."
      [reasons]="reasons()"
      (back)="close()"
      (given)="answer($event)"
    />
  `,
})
export class PartialDeliveryModal {
  private readonly modalService = inject(ModalService);
  private readonly translateService = inject(TranslateService);
  private readonly language = inject(Store).selectSignal(selectCurrentLanguageCode);
  private readonly sets = toSignal(inject(OrderAnswers).getPartialDeliveryReasons(), { initialValue: [] });

  readonly request = input.required<ConfirmOrderDeliveryRequest>();

  protected readonly reasons = computed(() =>
    reasonsIn(this.sets(), this.language()).map(({ text }) => text),
  );

  protected close(): void {
    this.modalService.toggleModal(ModalId.confirmPartialDeliveryModal, false);
  }

  protected answer({ listed, other }: ChosenReasons): void {
    const others = this.translateService.instant(
      'shared.modals.confirm-partial-delivery-modal.others',
    ) as string;
    const reason = [...listed, ...(other ? [others + other] : [])].join('|');
    this.modalService.toggleModal(ModalId.confirmPartialDeliveryModal, false, { ...this.request(), reason });
  }
}
