import { Router } from '@angular/router';
import { pathOf } from '#app/core/routing/path-of';

/**
 * For whoever awaits an answer: tells, when it comes, whether the user has left the page of now or is leaving it.
 * Then nothing may be said any more, and nobody led anywhere.
 */
export function watchPage(router: Router): () => boolean {
  const page = pathOf(router.url);
  return () => {
    const next = router.currentNavigation()?.extractedUrl.toString();
    return pathOf(router.url) !== page || (next !== undefined && pathOf(next) !== page);
  };
}
