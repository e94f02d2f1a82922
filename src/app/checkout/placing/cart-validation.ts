import { inject, Service } from '@angular/core';
import { Actions, ofType } from '@ngrx/effects';
import { Action, Store } from '@ngrx/store';
import { TranslateService } from '@ngx-translate/core';
import { catchError, defer, map, Observable, of, switchMap, take, tap } from 'rxjs';
import { KavApiCartsService } from '#app/api/carts/client';
import type { CartValidationMessage, CartValidationResult } from '#app/api/carts/types';
import {
  CartComparison,
  cartDataUpdated,
  cartError,
  cartErrorCodes,
  cartPending,
  CartService,
  hasNewPrice,
  isPriceChange,
  type SeenCart,
  selectCartRemarks,
  selectSeenCart,
} from '#app/cart/index';
import { AnalyticService } from '#app/core/analytics/index';
import { injectCountryRules } from '#app/core/country/inject-country-rules';
import { FeaturesService } from '#app/core/features/features-service';
import { ModalId } from '#app/ui/modals/modal-id';
import { ModalService } from '#app/ui/modals/modal-service';

const texts = 'shared.modals.cart-validation.';

/** The dialog keeps them, since the next reading of the cart clears what the store says of it. */
export interface CartObjections {
  codes: readonly string[];
  messages: readonly CartValidationMessage[];
  /** What the customer has seen before the dialog stood over it. */
  seen: SeenCart;
}

/** Asks the back office whether it would take the cart as it is, and shows what it has against it. */
@Service()
export class CartValidation {
  private readonly actions$ = inject(Actions);
  private readonly analyticService = inject(AnalyticService);
  private readonly cartService = inject(CartService);
  private readonly comparison = inject(CartComparison);
  private readonly features = inject(FeaturesService);
  private readonly kavApiCartsService = inject(KavApiCartsService);
  private readonly modalService = inject(ModalService);
  private readonly store = inject(Store);
  private readonly translateService = inject(TranslateService);
  private readonly rules = injectCountryRules();
  private readonly remarks = this.store.selectSignal(selectCartRemarks);
  private readonly seenCart = this.store.selectSignal(selectSeenCart);

  /** Whether the order can go on without a question. It is one for what the customer has seen. */
  validate(seen: SeenCart): Observable<boolean> {
    const request = defer(() => {
      const { preferredDeliveryDate, purchaseOrderNumber } = this.remarks();
      return this.kavApiCartsService.validateCart({ preferredDeliveryDate, purchaseOrderNumber });
    });
    return this.cartService.afterPendingChanges(request).pipe(
      switchMap((result) => (result.succeeded ? of(true) : this.refuse(result, seen))),
      catchError(() => {
        const codes = ['HttpErrorResponse'];
        this.explain(cartErrorCodes(codes), { codes, messages: [], seen });
        return of(false);
      }),
    );
  }

  private refuse(
    { errorCodes, errors, newErrors }: CartValidationResult,
    seen: SeenCart,
  ): Observable<boolean> {
    this.analyticService.sendWarningMessage(errors.join(', '));
    const areOnlyPrices =
      Boolean(this.rules.acceptsNewPrices) && newErrors.length > 0 && newErrors.every(isPriceChange);
    return this.readCart(areOnlyPrices).pipe(
      tap(() => {
        const now = this.seenCart();
        // The checkout takes over the prices that it finds, and names them.
        const areNamed = now.lines.some(hasNewPrice) || this.comparison.newPrices(seen, now).length > 0;
        if (areOnlyPrices && areNamed) return;
        const messages = newErrors.map((error) => this.describe(error));
        this.store.dispatch(cartErrorCodes(errorCodes));
        this.explain(cartError(messages), { codes: errorCodes, messages, seen });
      }),
      map(() => false),
    );
  }

  /** The back office may have changed prices. What it says is shown also when the cart cannot be read. */
  private readCart(hasNewPrices: boolean): Observable<unknown> {
    if (!hasNewPrices && !this.features.RefreshCartAfterExternalValidation) return of(null);
    return new Observable((subscriber) => {
      const reading = this.actions$.pipe(ofType(cartDataUpdated, cartError), take(1)).subscribe(subscriber);
      this.store.dispatch(cartPending(true));
      return reading;
    });
  }

  private explain(reason: Action, objections: CartObjections): void {
    this.store.dispatch(reason);
    this.modalService.toggleModal(ModalId.cartValidation, true, objections);
  }

  private describe(error: CartValidationMessage): CartValidationMessage {
    const { hasError, description = '', reason, reasonParameters = '', errorCode } = error;
    if (!this.rules.refusesWithCodes) return { hasError, errorCode, description };
    if (!/^F(0\d|10)$/.test(description)) return { hasError, description: reason || description };
    const text = this.translateService.instant(`${texts}error-${description}`) as string;
    return { hasError, description: description > 'F07' ? text + reasonParameters : text };
  }
}
