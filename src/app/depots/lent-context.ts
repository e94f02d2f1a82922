import { inject, Service } from '@angular/core';
import { defer, finalize, fromEvent, Observable } from 'rxjs';
import type { FulfillmentCenter } from '#app/api/fulfillment-centers/types';
import { CookieName } from '#app/core/config/cookie-name';
import { StorageKey } from '#app/core/config/storage-key';
import { CookiesService } from '#app/core/storage/cookies-service';
import { readList, StorageService } from '#app/core/storage/storage-service';

interface Loan {
  cookie: string;
  lent: string;
  before?: string;
}

/**
 * Lets a single request reach another depot than that of the orders. The server finds the depot in cookies, which
 * hold for every tab and choose the cart as well: so this needs a turn at the cart, and ends with it.
 */
@Service()
export class LentContext {
  private readonly cookiesService = inject(CookiesService);
  private readonly storageService = inject(StorageService);

  during<T>(
    { id, storeId }: Pick<FulfillmentCenter, 'id' | 'storeId'>,
    request: Observable<T>,
  ): Observable<T> {
    return defer(() => {
      this.lend({ [CookieName.CURRENT_FULFILLMENT_CENTER]: id, [CookieName.CURRENT_STORE]: storeId });
      const leaving = fromEvent(window, 'pagehide').subscribe(() => this.giveBack());
      return request.pipe(
        finalize(() => {
          leaving.unsubscribe();
          this.giveBack();
        }),
      );
    });
  }

  /** Each turn at the cart begins with this, for a page may have died with the loan. */
  giveBack(): void {
    const loans = readList<Loan>(StorageKey.lentContext);
    if (!loans.length) return;
    for (const { cookie, lent, before } of loans) {
      // Somebody may have chosen another depot for orders meanwhile.
      if (this.cookiesService.getCookie(cookie) !== lent) continue;
      if (before) this.cookiesService.setCookie(cookie, before);
      else this.cookiesService.deleteCookie(cookie);
    }
    this.storageService.removeItem(StorageKey.lentContext);
  }

  private lend(values: Record<string, string>): void {
    const loans = Object.entries(values).map(([cookie, lent]): Loan => ({
      cookie,
      lent,
      before: this.cookiesService.getCookie(cookie),
    }));
    this.storageService.setItem(StorageKey.lentContext, loans);
    for (const { cookie, lent } of loans) this.cookiesService.setCookie(cookie, lent);
  }
}
