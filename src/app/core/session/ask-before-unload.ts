import { effect } from '@angular/core';
import { fromEvent } from 'rxjs';

/** Has the browser ask before a reload, or the way to another site, while something would be lost by it. */
export function askBeforeUnload(losesWork: () => boolean): void {
  effect((onCleanup) => {
    if (!losesWork()) return;
    const leaving = fromEvent(window, 'beforeunload').subscribe((event) => event.preventDefault());
    onCleanup(() => leaving.unsubscribe());
  });
}
