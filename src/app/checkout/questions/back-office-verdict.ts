import { Component, computed, inject, input } from '@angular/core';
import { Router } from '@angular/router';
import { TranslatePipe } from '@ngx-translate/core';
import type { CartValidationMessage } from '#app/api/carts/types';
import type { SeenCart } from '#app/cart/index';
import { OPCO_CONFIGURATION } from '#app/core/config/opco-configuration';
import { injectCountryRules } from '#app/core/country/inject-country-rules';
import { TranslateFallbackPipe } from '#app/core/language/translate-fallback';
import { ButtonComponent } from '#app/ui/button/button';
import { Icon } from '#app/ui/icon/icon';
import { ModalId } from '#app/ui/modals/modal-id';
import { ModalService } from '#app/ui/modals/modal-service';
import { CheckoutOrder } from '../placing/checkout-order';
import { ExternalValidation } from './external-validation';

/** What the back office has against the cart. Mere warnings leave the choice to the user. */
@Component({
  selector: 'kav-cart-validation-modal',
  imports: [ButtonComponent, ExternalValidation, Icon, TranslateFallbackPipe, TranslatePipe],
  template: `
    @if (tellsOnlyCode) {
      <kav-cart-external-validation-modal [codes]="codes()" />
    } @else {
      <header class="modal__head">
        <h2 class="modal__title">{{ 'shared.modals.cart-validation.title' | translate }}</h2>
      </header>
      <div class="modal__content">
        <p>{{ text() | translate }}</p>
        @if (!hidesReasons) {
          @for (message of messages(); track $index) {
            <div
              class="alert"
              [class.alert--error]="message.hasError"
              [class.alert--warning]="!message.hasError"
            >
              <kav-icon modifier="alert__icon" name="error" />
              <span class="alert__text">{{
                'cart.errors.' + message.errorCode | translateFallback: message.description ?? '' | translate
              }}</span>
            </div>
          }
        }
      </div>
      <footer class="modal__foot">
        <kav-button
          buttonType="button"
          modifier="rounded bordered responsive"
          pageName="Cart Validation Modal"
          [caption]="'shared.modals.cart-validation.buttons.edit-cart' | translate"
          (kavClick)="editCart()"
        />
        @if (mayOrder()) {
          <kav-button
            buttonType="button"
            modifier="rounded common responsive"
            pageName="Cart Validation Modal"
            [caption]="'shared.modals.cart-validation.buttons.place-order' | translate"
            (kavClick)="orderAllTheSame()"
          />
        }
      </footer>
    }
  `,
})
export class BackOfficeVerdict {
  readonly codes = input.required<readonly string[]>();
  readonly messages = input.required<readonly CartValidationMessage[]>();
  readonly seen = input.required<SeenCart>();

  private readonly modalService = inject(ModalService);
  private readonly checkoutOrder = inject(CheckoutOrder);
  private readonly router = inject(Router);

  protected readonly tellsOnlyCode = inject(OPCO_CONFIGURATION).options.externalValidationTemplate;
  protected readonly hidesReasons = injectCountryRules().hidesReasonsOfRefusal;
  protected readonly mayOrder = computed(() => this.messages().every(({ hasError }) => !hasError));

  protected readonly text = computed(() => {
    if (this.codes().includes('HttpErrorResponse')) return 'checkout.not-checked';
    return this.mayOrder() ? 'shared.modals.cart-validation.text' : 'shared.modals.cart-validation.text1';
  });

  protected editCart(): void {
    this.modalService.toggleModal(ModalId.cartValidation, false);
    void this.router.navigateByUrl('/cart');
  }

  protected orderAllTheSame(): void {
    this.modalService.toggleModal(ModalId.cartValidation, false);
    this.checkoutOrder.createOrder(this.seen(), true);
  }
}
