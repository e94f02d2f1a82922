import { inject } from '@angular/core';
import { RedirectCommand, ResolveFn, Router } from '@angular/router';
import { Store } from '@ngrx/store';
import { catchError, map, of, switchMap } from 'rxjs';
import type { Order } from '#app/api/orders/types';
import { selectAuthUser } from '#app/core/auth-state/selectors';
import { firstTruthy } from '#app/core/store/operators';
import { isOrderedBy, OrderService } from '#app/order-history/index';

/** Customers follow only their own orders, and only those whose carrier shows where they are. */
export const trackedOrder: ResolveFn<Order> = ({ paramMap }) => {
  const orderService = inject(OrderService);
  const router = inject(Router);
  const number = paramMap.get('orderNumber') ?? '';
  const goTo = (...page: string[]) => new RedirectCommand(router.createUrlTree(['/orders', ...page]));
  return inject(Store)
    .select(selectAuthUser)
    .pipe(
      firstTruthy(),
      switchMap((user) =>
        orderService.getOrder(number).pipe(
          map((order) => {
            if (!isOrderedBy(order, user)) return goTo();
            const isRevised = order.invoiceStatus?.toLowerCase() === 'revised';
            return isRevised || order.deliveryTrackingLink === undefined ? goTo(order.number) : order;
          }),
          // The page of the order asks again, and says why there is none.
          catchError(() => of(goTo(number))),
        ),
      ),
    );
};
