/*
 * Stands in for the lines of a cart that has none, and chooses between a failed read, a wait and
 * the statement that it is empty. `CartViewState` supplies the conditions, and trying again goes
 * back through its `readAgain`. The failure is tested first because it also implies that the cart
 * is not known: in the other order, the waiting rows would cover it.
 */
import { Component, inject, input } from '@angular/core';
import { Router } from '@angular/router';
import { TranslatePipe } from '@ngx-translate/core';
import { ButtonComponent } from '#app/ui/button/button';
import { ComingRows } from '#app/ui/empty-state/coming-rows';
import { EmptyState } from '#app/ui/empty-state/empty-state';
import { FailedLoad } from '#app/ui/empty-state/failed-load';
import { ModalId } from '#app/ui/modals/modal-id';
import { ModalService } from '#app/ui/modals/modal-service';
import { CartViewState } from './cart-view';

/** Says that nothing is ordered yet, once that is certain, and begins an order. */
@Component({
  selector: 'kav-empty-cart',
  imports: [ButtonComponent, ComingRows, EmptyState, FailedLoad, TranslatePipe],
  template: `
    @if (view.hasFailed()) {
      <kav-failed-load
        text="cart-pages.unread.text"
        title="cart-pages.unread.title"
        [pageName]="pageName()"
        (tryAgain)="view.readAgain()"
      />
    } @else if (!view.isKnown()) {
      <kav-coming-rows />
    } @else {
      <kav-empty-state
        image="cart-empty.colored.svg"
        [text]="view.isLeftBehind() ? 'cart-pages.unread.offline' : 'shared.cart-sidebar.empty-content'"
        [title]="view.isLeftBehind() ? 'cart-pages.unread.title' : 'shared.cart-sidebar.empty'"
      >
        <kav-button
          buttonType="button"
          modifier="rounded big-font common"
          [pageName]="pageName()"
          [caption]="'shared.nav.new-order' | translate"
          (kavClick)="order()"
        />
      </kav-empty-state>
    }
  `,
})
export class EmptyCart {
  private readonly modalService = inject(ModalService);
  private readonly router = inject(Router);
  /**
   * Not provided by this component, so something above it has to supply `CartViewState`, as the
   * specs do with `provideCartView`.
   */
  protected readonly view = inject(CartViewState);

  readonly pageName = input('');

  /**
   * Serves page and sheet alike: it asks for the sheet to be closed without checking whether one
   * is open, then goes to the catalogue.
   */
  protected order(): void {
    // On phones the cart may be a sheet over the page.
    this.modalService.toggleModal(ModalId.basketOverlayPopup, false);
    void this.router.navigateByUrl('/brands/all');
  }
}
