import { Component, inject } from '@angular/core';
import { Store } from '@ngrx/store';
import { TranslatePipe } from '@ngx-translate/core';
import { first } from 'rxjs';
import { cartPending, selectCartState } from '#app/cart/index';
import { LoaderServiceV2 } from '#app/core/loader/loader-service';
import { ButtonComponent } from '#app/ui/button/button';
import { ModalId } from '#app/ui/modals/modal-id';
import { ModalService } from '#app/ui/modals/modal-service';

/** Offers the checkout the cart as another tab has left it. */
@Component({
  selector: 'kav-theme-nx-duplicatetab-checkout-warning-modal',
  imports: [ButtonComponent, TranslatePipe],
  template: `
    <header class="modal__head">
      <h2 class="modal__title">{{ 'shared.modals.duplicateTab-checkout-warning.title' | translate }}</h2>
    </header>
    <div
      class="modal__content"
      [innerHTML]="'shared.modals.duplicateTab-checkout-warning.body' | translate"
    ></div>
    <footer class="modal__foot">
      <kav-button
        buttonType="button"
        modifier="rounded common responsive"
        pageName="Order Cancel Modal"
        [caption]="'shared.modals.duplicateTab-checkout-warning.buttons.update' | translate"
        (kavClick)="update()"
      />
    </footer>
  `,
})
export class DuplicateTabWarning {
  private readonly loaderServiceV2 = inject(LoaderServiceV2);
  private readonly modalService = inject(ModalService);
  private readonly store = inject(Store);

  protected update(): void {
    this.modalService.toggleModal(ModalId.duplicatetabCheckoutWarning, false);
    this.loaderServiceV2.show();
    this.store.dispatch(cartPending());
    this.store
      .select(selectCartState)
      .pipe(first(({ pending }) => !pending))
      .subscribe(() => this.loaderServiceV2.hide());
  }
}
