import { HttpInterceptorFn } from '@angular/common/http';
import { inject, Service } from '@angular/core';
import { Store } from '@ngrx/store';
import { finalize, Subscription, timer } from 'rxjs';
import { authUserLoadedPage } from '#app/core/auth-state/actions';
import { LoaderService, longestCover } from '#app/core/loader/loader-service';
import { routerUrlSelector } from '#app/core/router-state/router-state';
import { firstTruthy } from '#app/core/store/operators';
import { LoaderRules } from './loader-rules';

/** Counts the requests that cover the page, and says which page has loaded when none is left. */
@Service()
class RunningRequests {
  private readonly loaderService = inject(LoaderService);
  private readonly store = inject(Store);
  private count = 0;

  begin(): void {
    this.count++;
    this.loaderService.show();
  }

  end(isCounted: boolean): void {
    if (isCounted) this.count--;
    if (this.count) return;
    this.loaderService.hide();
    this.store
      .select(routerUrlSelector)
      .pipe(firstTruthy())
      .subscribe((url) => this.store.dispatch(authUserLoadedPage(url)));
  }
}

/** Covers the page with the waiting glass while requests run. */
export const loaderInterceptor: HttpInterceptorFn = (request, next) => {
  const loaderService = inject(LoaderService);
  const requests = inject(RunningRequests);
  const rules = inject(LoaderRules);
  const isCounted = !rules.isIgnored(request);
  if (isCounted) requests.begin();
  const cover = new Subscription(() => requests.end(isCounted));
  const all = new Subscription();
  all.add(cover);
  const uncover = () => {
    cover.unsubscribe();
    if (isCounted) all.add(loaderService.outlastCover());
  };
  if (rules.isLong(request)) cover.add(timer(longestCover).subscribe(uncover));
  return next(request).pipe(finalize(() => all.unsubscribe()));
};
