import { effect, inject } from '@angular/core';
import { Router } from '@angular/router';
import { Store } from '@ngrx/store';
import { type Outlet, UserType } from '#app/api/security/types';
import { CartService } from '#app/cart/index';
import { selectAuthUser } from '#app/core/auth-state/selectors';
import { StorageKey } from '#app/core/config/storage-key';
import { AlertService } from '#app/core/messages/alert-service';
import { tellFailure } from '#app/core/messages/tell-failure';
import { StandingPage } from '#app/core/router-state/standing-page';
import { UserDataLoader } from '#app/core/session/user-data-loader';

/** A link to suggested orders can name the customer's outlet that they are for. The client changes to it first. */
export function followOutletLink(): void {
  const alertService = inject(AlertService);
  const cartService = inject(CartService);
  const userDataLoader = inject(UserDataLoader);
  const router = inject(Router);
  const url = inject(StandingPage).url;
  const user = inject(Store).selectSignal(selectAuthUser);
  /** Its address stays as it is, for the new page of the outlet leads back to it. */
  let followed: string | undefined;

  const changeTo = (outlet: Outlet) =>
    cartService
      .switchOutlet(outlet.id)
      .pipe(tellFailure(alertService))
      .subscribe({
        next: () => void userDataLoader.loadOutlet(),
        error: () => undefined,
      });

  effect(() => {
    const present = user();
    const { queryParams } = router.parseUrl(url());
    const id = url().includes('order-suggestions') ? (queryParams['outletId'] as string) : undefined;
    if (!id) followed = undefined;
    if (!id || id === followed || present?.userType !== UserType.Customer) return;
    const { outlet: current, outlets = [] } = present.contact ?? {};
    const wanted = outlets.find((outlet) => outlet.id === id);
    // An earlier link may have pinned another outlet, to which the next page would go back.
    if (wanted) localStorage.removeItem(StorageKey.currentOutletSemId);
    if (wanted && wanted.id !== current?.id) {
      followed = id;
      changeTo(wanted);
    } else {
      void router.navigate([], { queryParams: {}, replaceUrl: true });
    }
  });
}
