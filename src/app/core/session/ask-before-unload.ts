import { effect } from '@angular/core';
import { fromEvent } from 'rxjs';

let asking = 0;

/** Something would be lost by a reload now. */
export const isAskedBeforeUnload = (): boolean => asking > 0;

/** Has the browser ask before a reload, or the way to another site, while something would be lost by it. */
export function askBeforeUnload(losesWork: () => boolean): void {
  effect((onCleanup) => {
    if (!losesWork()) return;
    asking++;
    const leaving = fromEvent(window, 'beforeunload').subscribe((event) => event.preventDefault());
    onCleanup(() => {
      asking--;
      leaving.unsubscribe();
    });
  });
}
