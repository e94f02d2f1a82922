/*
 * Requests that the rules don't ignore raise a shared count and have their reply wrapped by the
 * loader service; ignored ones pass through bare. Both kinds report their end, and when the count
 * is zero then, the current address is dispatched as the loaded page unless it is already
 * recorded.
 */
import { HttpInterceptorFn } from '@angular/common/http';
import { inject, Service } from '@angular/core';
import { Store } from '@ngrx/store';
import { filter, finalize } from 'rxjs';
import { authUserLoadedPage } from '#app/core/auth-state/actions';
import { selectLoadedPage } from '#app/core/auth-state/selectors';
import { LoaderService } from '#app/core/loader/loader-service';
import { routerUrlSelector } from '#app/core/router-state/router-state';
import { firstTruthy } from '#app/core/store/operators';
import { LoaderRules } from './loader-rules';

/** Counts the requests that cover the page, and says which page has loaded when none is left. */
@Service()
class RunningRequests {
  private readonly store = inject(Store);
  private readonly loadedPage = this.store.selectSignal(selectLoadedPage);
  private count = 0;

  begin(): void {
    this.count++;
  }

  end(isCounted: boolean): void {
    // An ignored request has not raised the count. Lowering it here would give -1, which is
    // truthy, and no page would be announced.
    if (isCounted) this.count--;
    if (this.count) return;
    this.store
      .select(routerUrlSelector)
      .pipe(
        firstTruthy(),
        filter((url) => url !== this.loadedPage()),
      )
      .subscribe((url) => this.store.dispatch(authUserLoadedPage(url)));
  }
}

/** Covers the page with the waiting glass while requests run. */
export const loaderInterceptor: HttpInterceptorFn = (request, next) => {
  const loaderService = inject(LoaderService);
  const requests = inject(RunningRequests);
  const rules = inject(LoaderRules);
  // Asked once and kept: `isIgnored` uses up the entry of an address that is quiet only the first
  // time, so a second call could answer otherwise.
  const isCounted = !rules.isIgnored(request);
  if (isCounted) requests.begin();
  // `finalize` also runs after an error or a cancelled request, so the count can't stay up.
  const reply = next(request).pipe(finalize(() => requests.end(isCounted)));
  return isCounted ? loaderService.covered(reply, { mayGoOn: rules.isLong(request) }) : reply;
};
