import { DestroyRef, inject } from '@angular/core';
import { type CoverOptions, LoaderService } from './loader-service';

/** Covers a page that has nothing else to show yet, until it is left or calls what this returns. */
export function coverPage(options?: CoverOptions): () => void {
  const cover = inject(LoaderService).cover(options);
  const uncover = () => cover.unsubscribe();
  inject(DestroyRef).onDestroy(uncover);
  return uncover;
}
