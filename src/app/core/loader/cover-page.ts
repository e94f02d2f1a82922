import { DestroyRef, inject } from '@angular/core';
import { PageLoader } from './loader-service';

/** Shows the waiting glass over a page that has nothing else to show yet. It ends with the page or the call. */
export function coverPage(): () => void {
  const loader = inject(PageLoader);
  const uncover = () => loader.hide();
  inject(DestroyRef).onDestroy(uncover);
  loader.show();
  return uncover;
}
