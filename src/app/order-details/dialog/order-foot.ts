import { Component, inject } from '@angular/core';
import { toSignal } from '@angular/core/rxjs-interop';
import { ofType } from '@ngrx/effects';
import { ActionsSubject } from '@ngrx/store';
import { TranslatePipe } from '@ngx-translate/core';
import { map } from 'rxjs';
import { cartSaveTemplateSuccess } from '#app/cart/index';
import { AlertService } from '#app/core/messages/alert-service';
import { ButtonComponent } from '#app/ui/button/button';
import { ModalId } from '#app/ui/modals/modal-id';
import { ModalService } from '#app/ui/modals/modal-service';
import { OrderDetailsService } from '../order-details-service';
import { OpenOrder } from './open-order';

/** What the customer can do with the order now. */
@Component({
  selector: 'kav-order-foot',
  imports: [ButtonComponent, TranslatePipe],
  templateUrl: './order-foot.html',
  styles: `
    :host:empty {
      display: none;
    }
    .modal__foot-start {
      display: flex;
      flex-wrap: wrap;
      align-items: center;
    }
  `,
  host: { class: 'modal__foot' },
})
export class OrderFoot {
  private readonly alertService = inject(AlertService);
  private readonly modalService = inject(ModalService);
  protected readonly open = inject(OpenOrder);
  protected readonly orderDetailsService = inject(OrderDetailsService);
  protected readonly isTemplate = toSignal(
    inject(ActionsSubject).pipe(
      ofType(cartSaveTemplateSuccess),
      map(() => true),
    ),
    { initialValue: false },
  );

  protected saveAsTemplate(): void {
    const { id } = this.open.shown();
    this.modalService.toggleModal(ModalId.orderTemplates, true, { modalType: 'create', orderId: id });
  }

  protected ask(question: typeof ModalId.rejectListModal | typeof ModalId.customerOrderConfirmModal): void {
    this.modalService.toggleModal(question, true, { order: this.open.shown() });
  }

  protected readonly questions = ModalId;

  protected cancelEdit(): void {
    this.open.edit.end();
    this.alertService.success(null, false, 'order.orders-page.cancelled-message');
  }

  protected async saveEdit(): Promise<void> {
    if (await this.open.saveEdit()) {
      this.alertService.success(null, false, 'order.orders-page.saved-message');
    }
  }
}
