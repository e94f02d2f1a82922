/*
 * Lists the cart's validation errors as closable alerts. `lines` brings the stored error into one
 * shape, and the template translates each by its code or falls back to its text. It leaves out
 * texts that are bare server codes or already part of the current alert message. Closing clears
 * the error in the store, and so does emptying the cart.
 */
import { Component, computed, inject } from '@angular/core';
import { takeUntilDestroyed, toSignal } from '@angular/core/rxjs-interop';
import { Store } from '@ngrx/store';
import { TranslatePipe } from '@ngx-translate/core';
import { filter, pairwise } from 'rxjs';
import type { CartValidationMessage } from '#app/api/carts/types';
import { cartErrorClear, selectCartItems, selectCartState } from '#app/cart/index';
import { injectCountryRules } from '#app/core/country/inject-country-rules';
import { TranslateFallbackPipe } from '#app/core/language/translate-fallback';
import { AlertService } from '#app/core/messages/alert-service';
import { isServerCode } from '#app/core/messages/server-code';
import { AlertComponent } from '#app/ui/alert/alert';

/** Why the server refuses the cart, on every page until it is mended. */
@Component({
  selector: 'kav-cart-warnings',
  imports: [AlertComponent, TranslateFallbackPipe, TranslatePipe],
  template: `
    @for (line of lines(); track $index) {
      @let text = 'cart.errors.' + line.code | translateFallback: line.text;
      @if (!isServerCode(text) && !message()?.text?.includes(text)) {
        <kav-alert [message]="{ type: 'warning' }">
          {{ text | translate }}
          <div class="alert__actions">
            <button class="alert__action" type="button" (click)="close()">
              {{ 'ui.modal.close' | translate }}
            </button>
          </div>
        </kav-alert>
      }
    }
  `,
})
export class CartWarnings {
  private readonly store = inject(Store);
  private readonly cart = this.store.selectSignal(selectCartState);
  private readonly keepsErrorsInCart = injectCountryRules().keepsErrorsInCart;
  /** After a refused order it says the same. */
  protected readonly message = toSignal(inject(AlertService).getMessage());

  /**
   * An error that is not a list gives no lines, and neither does a country that keeps its errors
   * in the cart.
   */
  protected readonly lines = computed(() => {
    const { error } = this.cart();
    if (this.keepsErrorsInCart || !Array.isArray(error)) return [];
    return (error as readonly (string | CartValidationMessage)[]).map(toLine);
  });

  /** Without a text of its own it says nothing to people; what it means is told where it was noticed. */
  protected readonly isServerCode = isServerCode;

  constructor() {
    this.store
      .select(selectCartItems)
      .pipe(
        pairwise(),
        filter(([before, now]) => before.length > 0 && !now.length && this.cart().error !== null),
        takeUntilDestroyed(),
      )
      .subscribe(() => this.close());
  }

  /**
   * Clears the whole error, so the button on one alert removes all of them.
   */
  protected close(): void {
    this.store.dispatch(cartErrorClear());
  }
}

/**
 * A plain string serves as code and text alike. An object without a description uses its code as
 * text, so { errorCode: 'Unknown' } gives 'Unknown' twice. The defaults replace undefined only, so
 * an empty description stays empty.
 */
function toLine(message: string | CartValidationMessage): { code: string; text: string } {
  if (typeof message === 'string') return { code: message, text: message };
  const { errorCode = '', description = errorCode } = message;
  return { code: errorCode, text: description };
}
