import { DestroyRef, DOCUMENT, inject } from '@angular/core';
import { Store } from '@ngrx/store';
import { selectOpenModals } from './store';

/** Presses less than this apart go on, in milliseconds. Nobody finds his way in a new dialog as fast. */
const pause = 600;

/** How far apart presses in one place may be, in pixels: a finger doesn't meet the same point twice. */
const reach = 24;

let changedAt = -Infinity;

/** A dialog has opened or closed, and something else lies under the pointer. */
export function noteDialogChange(): void {
  changedAt = performance.now();
}

/** A busy page hears of a press late. Some devices date them hours back, which would bar every press until then. */
const timeOf = ({ timeStamp }: Event): number => Math.max(timeStamp, performance.now() - pause);

/**
 * Keeps presses that go on in one place from what has come under them meanwhile: a dialog that has opened, or the page
 * behind one that has closed. Whoever presses on and on, since the server takes its time, would answer for the next
 * order. Nor does any press reach a closed dialog that is still to be seen.
 */
export function ignoreRepeatedPresses(): void {
  const document = inject(DOCUMENT);
  const openEntries = inject(Store).selectSignal(selectOpenModals);
  let last = { x: 0, y: 0, at: -Infinity };
  /** When the first of the presses came that have gone on since. */
  let begunAt = -Infinity;

  // A button that is barred while it works hears no click, but its presses count.
  const follow = (event: PointerEvent): void => {
    const { clientX: x, clientY: y } = event;
    const at = timeOf(event);
    const goesOn = at - last.at < pause && Math.hypot(x - last.x, y - last.y) < reach;
    if (!goesOn) begunAt = at;
    last = { x, y, at };
  };
  // Whoever types in between does not press on and on.
  const pauseForKey = (): void => void (last = { ...last, at: -Infinity });
  const check = (event: MouseEvent): void => {
    const dialog = (event.target as Element).closest('kav-hosted-modal > kav-modal');
    const isClosed = dialog !== null && !openEntries().some(({ id }) => id === dialog.id);
    // Clicks of the keyboard, and those that screen readers make, follow no press.
    const isPressed = event.detail > 0 && timeOf(event) - last.at < pause;
    const isLate = isPressed && begunAt < changedAt;
    if (!isClosed && !isLate) return;
    event.preventDefault();
    event.stopImmediatePropagation();
  };
  document.addEventListener('pointerdown', follow, true);
  document.addEventListener('keydown', pauseForKey, true);
  document.addEventListener('click', check, true);
  inject(DestroyRef).onDestroy(() => {
    document.removeEventListener('pointerdown', follow, true);
    document.removeEventListener('keydown', pauseForKey, true);
    document.removeEventListener('click', check, true);
  });
}
