import { inject, Service } from '@angular/core';
import { Actions, ofType } from '@ngrx/effects';
import { Action, Store } from '@ngrx/store';
import { TranslateService } from '@ngx-translate/core';
import { catchError, defer, map, Observable, of, switchMap, take, tap } from 'rxjs';
import { KavApiCartsService } from '#app/api/carts/client';
import type { CartValidationMessage, CartValidationResult } from '#app/api/carts/types';
import {
  cartDataUpdated,
  cartError,
  cartErrorCodes,
  cartPending,
  CartService,
  selectCartRemarks,
} from '#app/cart/index';
import { AnalyticService } from '#app/core/analytics/index';
import { ConfigurationService } from '#app/core/config/configuration-service';
import { FeaturesService } from '#app/core/features/features-service';
import { StoreService } from '#app/core/store/store-service';
import { ModalId } from '#app/ui/modals/modal-id';
import { ModalService } from '#app/ui/modals/modal-service';

const texts = 'shared.modals.cart-validation.';

/** Asks the back office whether it would take the cart as it is, and shows what it has against it. */
@Service()
export class CartValidation {
  private readonly actions$ = inject(Actions);
  private readonly analyticService = inject(AnalyticService);
  private readonly cartService = inject(CartService);
  private readonly features = inject(FeaturesService);
  private readonly kavApiCartsService = inject(KavApiCartsService);
  private readonly modalService = inject(ModalService);
  private readonly store = inject(Store);
  private readonly storeService = inject(StoreService);
  private readonly translateService = inject(TranslateService);
  private readonly isVietnam = inject(ConfigurationService).getCurrentConfiguration() === 'VN';

  /** Whether the order can go on without a question. */
  validate(): Observable<boolean> {
    const request = defer(() => {
      const { preferredDeliveryDate, purchaseOrderNumber } =
        this.storeService.getSelector(selectCartRemarks) ?? {};
      return this.kavApiCartsService.validateCart({ preferredDeliveryDate, purchaseOrderNumber });
    });
    return this.cartService.afterPendingChanges(request).pipe(
      switchMap((result) => (result.succeeded ? of(true) : this.refuse(result))),
      catchError(() => {
        this.explain(cartErrorCodes(['HttpErrorResponse']));
        return of(false);
      }),
    );
  }

  private refuse({ errorCodes, errors, newErrors }: CartValidationResult): Observable<boolean> {
    this.analyticService.sendWarningMessage(errors.join(', '));
    return this.readCart().pipe(
      tap(() => {
        this.store.dispatch(cartErrorCodes(errorCodes));
        this.explain(cartError(newErrors.map((error) => this.describe(error))));
      }),
      map(() => false),
    );
  }

  /** The back office may have changed prices. What it says is shown also when the cart cannot be read. */
  private readCart(): Observable<unknown> {
    if (!this.features.RefreshCartAfterExternalValidation) return of(null);
    return new Observable((subscriber) => {
      const reading = this.actions$.pipe(ofType(cartDataUpdated, cartError), take(1)).subscribe(subscriber);
      this.store.dispatch(cartPending(true));
      return reading;
    });
  }

  private explain(reason: Action): void {
    this.store.dispatch(reason);
    this.modalService.toggleModal(ModalId.cartValidation, true);
  }

  private describe(error: CartValidationMessage): CartValidationMessage {
    const { hasError, description = '', reason, reasonParameters = '', errorCode } = error;
    if (!this.isVietnam) return { hasError, errorCode, description };
    // Vietnam's back office writes a code there, and what it has no code for into the reason.
    if (!/^F(0\d|10)$/.test(description)) return { hasError, description: reason || description };
    const text = this.translateService.instant(`${texts}error-${description}`) as string;
    return { hasError, description: description > 'F07' ? text + reasonParameters : text };
  }
}
