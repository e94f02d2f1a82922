import { Component, inject } from '@angular/core';
import { Store } from '@ngrx/store';
import { first } from 'rxjs';
import { cartPending, selectCartState } from '#app/cart/index';
import { LoaderService } from '#app/core/loader/loader-service';
import { ModalId } from '#app/ui/modals/modal-id';
import { ModalService } from '#app/ui/modals/modal-service';
import { Question } from '#app/ui/modals/question/question';

/** Offers the checkout the cart as another tab has left it. */
@Component({
  selector: 'kav-theme-nx-duplicatetab-checkout-warning-modal',
  imports: [Question],
  template: `
    <kav-question
      confirm="shared.modals.duplicateTab-checkout-warning.buttons.update"
      pageName="Order Cancel Modal"
      text="shared.modals.duplicateTab-checkout-warning.body"
      title="shared.modals.duplicateTab-checkout-warning.title"
      (answered)="update()"
    />
  `,
})
export class DuplicateTabWarning {
  private readonly loaderService = inject(LoaderService);
  private readonly modalService = inject(ModalService);
  private readonly store = inject(Store);

  protected update(): void {
    this.modalService.toggleModal(ModalId.duplicatetabCheckoutWarning, false);
    this.store.dispatch(cartPending());
    const answer = this.store.select(selectCartState).pipe(first(({ pending }) => !pending));
    this.loaderService.covered(answer, { mayGoOn: true }).subscribe();
  }
}
