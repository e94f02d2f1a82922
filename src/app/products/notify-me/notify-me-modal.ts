/*
 * Shows a form when there is a `product`, and otherwise a notice with one button. In the form, the
 * events of the quantity input are written back to `quantity`, but the button reads
 * `wanted.number()` straight from the input and so need not wait for them. A successful request
 * closes the modal, while a failed one leaves it open for another try. Closing a notice can also
 * close the order modals, change the address and reload the page.
 */
import { Location } from '@angular/common';
import { Component, DestroyRef, DOCUMENT, inject, input, signal } from '@angular/core';
import { Store } from '@ngrx/store';
import { TranslatePipe } from '@ngx-translate/core';
import { finalize } from 'rxjs';
import type { ProductRecord } from '#app/api/catalog/types';
import { ButtonComponent } from '#app/ui/button/button';
import { ModalId } from '#app/ui/modals/modal-id';
import { ModalService } from '#app/ui/modals/modal-service';
import { Question } from '#app/ui/modals/question/question';
import { selectOpenModals } from '#app/ui/modals/store/index';
import { BackInStock } from '../product-tile/back-in-stock';
import { QuantityInput } from '../quantity-input/quantity-input';

/** A notice of one button, or the question how much of a product somebody waits for. */
@Component({
  selector: 'kav-notify-me-modal',
  imports: [ButtonComponent, Question, QuantityInput, TranslatePipe],
  template: `
    @if (product(); as product) {
      <header class="modal__head">
        <h2 class="modal__title">{{ 'shared.product.notify-me-modal-title' | translate }}</h2>
      </header>
      <div class="modal__content stack">
        <p>{{ 'shared.product.notify-me-modal-description' | translate }}</p>
        <kav-quantity-input
          #wanted
          [quantity]="quantity()"
          (addToCart)="quantity.set($event.quantity)"
          (removeFromCart)="quantity.set(0)"
          (sendChangeQuantity)="quantity.set($event.quantity)"
        />
      </div>
      <footer class="modal__foot">
        <kav-button
          buttonType="button"
          modifier="rounded common responsive"
          pageName="Notify me"
          [caption]="'shared.product.email-me-button' | translate"
          [disabled]="!wanted.number() || isSending()"
          (kavClick)="submit(product, wanted.number())"
        />
      </footer>
    } @else {
      <kav-question
        pageName="Notify me"
        [confirm]="
          pageReload() ? 'shared.modals.notify-me-alert.reload-page' : 'shared.modals.notify-me-alert.ok'
        "
        [text]="content() || 'shared.modals.back-in-stock.content'"
        [title]="title() || 'shared.modals.back-in-stock.header'"
        (answered)="close()"
      />
    }
  `,
})
export class NotifyMeModal {
  private readonly backInStock = inject(BackInStock);
  private readonly destroyRef = inject(DestroyRef);
  private readonly document = inject(DOCUMENT);
  private readonly location = inject(Location);
  private readonly modalService = inject(ModalService);
  private readonly openModals = inject(Store).selectSignal(selectOpenModals);

  /** Keys or plain texts of a notice. */
  readonly title = input<string>();
  readonly content = input<string>();
  /** What somebody waits for; absent in a notice. */
  readonly product = input<ProductRecord>();
  /**
   * Changes the label of the notice's button as well as what happens after the click.
   */
  readonly pageReload = input(false);

  /**
   * The last amount that the input reported. Taking the product out sets it back to 0.
   */
  protected readonly quantity = signal(0);
  protected readonly isSending = signal(false);

  protected submit(product: ProductRecord, quantity: number): void {
    // Locks the button before the request starts, so a second click cannot send it twice.
    // `finalize` unlocks it after success and failure alike.
    this.isSending.set(true);
    // Nothing unsubscribes when the modal is destroyed, so an answer can still arrive afterwards.
    // That is why `next` looks at `destroyed` first.
    this.backInStock
      .send(product, quantity)
      .pipe(finalize(() => this.isSending.set(false)))
      .subscribe({
        next: () => {
          // Closed meanwhile, it may have opened again for another product.
          if (!this.destroyRef.destroyed) this.modalService.toggleModal(ModalId.notifyMe, false);
        },
        // Without a handler, RxJS would report the failure as an unhandled error.
        error: () => undefined,
      });
  }

  protected close(): void {
    // Either of the two order modals is enough, and both are then closed without asking which one
    // it was.
    const isOrderOpen = this.openModals().some(
      ({ id }) => id === ModalId.order || id === ModalId.orderDetails,
    );
    this.modalService.toggleModal(ModalId.notifyMe, false);
    if (isOrderOpen) {
      this.modalService.toggleModal(ModalId.order, false);
      this.modalService.toggleModal(ModalId.orderDetails, false);
      // The address named the order that has closed.
      this.location.replaceState('/orders');
    }
    // Has to come last: the reload takes the address as it is by then, so with an order open it
    // loads `/orders` and not the closed order.
    if (this.pageReload()) this.document.location.reload();
  }
}
