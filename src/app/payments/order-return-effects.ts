import { inject, Service } from '@angular/core';
import { Actions, createEffect, ofType } from '@ngrx/effects';
import { exhaustMap } from 'rxjs';
import { cartFetched } from '#app/cart/index';
import { OrderReturn } from './order-return';

/** An order that was taken back when its window closed has its lines in the basket at the next visit. */
@Service()
export class OrderReturnEffects {
  private readonly actions$ = inject(Actions);
  private readonly orderReturn = inject(OrderReturn);

  readonly finish$ = createEffect(
    () =>
      this.actions$.pipe(
        ofType(cartFetched),
        // After a failure the next reading of the basket tries again.
        exhaustMap(() => this.orderReturn.finish().catch(() => undefined)),
      ),
    { dispatch: false },
  );
}
