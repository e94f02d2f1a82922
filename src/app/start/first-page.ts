import {
  DOCUMENT,
  effect,
  EnvironmentInjector,
  inject,
  runInInjectionContext,
  Signal,
  signal,
} from '@angular/core';
import { toSignal } from '@angular/core/rxjs-interop';
import {
  NavigationCancel,
  NavigationCancellationCode,
  NavigationEnd,
  NavigationError,
  NavigationStart,
  Router,
} from '@angular/router';
import { TranslateService } from '@ngx-translate/core';
import { filter, first, map, takeUntil } from 'rxjs';
import { LoadFailureService } from '#app/core/load-failure/load-failure-service';

/** In the browser's record of the page load: when the first page could be seen. */
export const firstPageMark = 'first-page';

/**
 * Takes the spinner of the start page away as soon as there is a page to see, with its texts. What runs beside
 * the pages begins then. Answers whether that has happened.
 */
export function showFirstPage(): Signal<boolean> {
  const document = inject(DOCUMENT);
  const injector = inject(EnvironmentInjector);
  const loadFailure = inject(LoadFailureService);
  const router = inject(Router);
  const { isLoading } = inject(TranslateService);
  const hasPage = toSignal(
    router.events.pipe(
      filter((event) => event instanceof NavigationEnd || event instanceof NavigationError),
      map(() => true),
    ),
    { initialValue: router.navigated },
  );

  // Who is refused a page stays on the present one, or goes home when there is none yet.
  router.events.pipe(filter((event) => event instanceof NavigationCancel)).subscribe(({ code }) => {
    const isRefused = code === NavigationCancellationCode.GuardRejected;
    if (isRefused && !hasPage()) void router.navigateByUrl('/');
  });

  const isStanding = signal(false);
  const removal = effect(() => {
    if (!hasPage() || isLoading()) return;
    loadFailure.notePage();
    if (loadFailure.hasFailed()) return;
    document.getElementById('app-loader')?.remove();
    isStanding.set(true);
    performance.mark(firstPageMark);
    removal.destroy();
    loadFailure
      .load(() => import('./background'))
      .then(
        ({ startBackground }) => runInInjectionContext(injector, startBackground),
        () => loadFailure.offerReload(),
      );
  });
  return isStanding.asReadonly();
}

/** The page that is being opened for the second time. */
let secondTry: string | null = null;

/**
 * The code of a page has not arrived. The page opens once the server can be reached again. Where that does not help, a
 * newer version has taken the place of the code on the server, and the page has to be opened afresh.
 */
export function offerPageAgain({ url }: NavigationError): void {
  const loadFailure = inject(LoadFailureService);
  const router = inject(Router);
  const { location } = inject(DOCUMENT);
  const isLeft = router.events.pipe(filter((event) => event instanceof NavigationStart));
  const extras = router.currentNavigation()?.extras;
  if (secondTry !== url) {
    const openAgain = () => {
      secondTry = url;
      void router.navigateByUrl(url, extras).then(() => (secondTry = null));
    };
    loadFailure.reachable().pipe(takeUntil(isLeft)).subscribe(openAgain);
    return;
  }
  const openAfresh = () => location.assign(location.origin + url);
  loadFailure.offerReload(openAfresh);
  void loadFailure.tryAlone();
  isLeft.pipe(first()).subscribe(() => loadFailure.withdraw(openAfresh));
}
