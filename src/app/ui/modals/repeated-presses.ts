import { DestroyRef, DOCUMENT, inject } from '@angular/core';
import { Store } from '@ngrx/store';
import { selectOpenModals } from './store';

/** How long something has to lie in a place before it hears a press that goes on there, in milliseconds. */
const settling = 700;

/** A dialog takes longer: nobody has read its question sooner, or whose order it shows. */
const settlingOfDialogs = 1300;

/** How long after a press its place is watched. */
const watching = 3000;

/** How often. To ask what lies there takes a cheap phone too long for each frame. */
const betweenLooks = 100;

/** What a press opens is there by then, in milliseconds. */
const opening = 200;

/** When the last click was heard. */
let heardAt = -Infinity;

/** Whether what comes now was asked for by a press, as far as one can tell. */
export const followsPress = (): boolean => performance.now() - heardAt < opening;

/** How far apart presses in one place may be, in pixels: a finger doesn't meet the same point twice. */
const reach = 24;

const controls = 'a, button, input, label, select, summary, textarea';

/** Their controls have the same captions as those of others beside them. */
const holders = '[role=dialog], [role=listitem], article, li, tr';

interface Found {
  control: Element;
  caption: string;
  holder: Element | null;
  dialog: Element | null;
}

/** Where somebody presses. */
interface Place {
  x: number;
  y: number;
  /** What he wanted there. */
  pressed?: Found;
  /** How often he has pressed there, and when last. */
  presses: number;
  pressedAt: number;
  /** What lies there now, and since when. */
  lying?: Found;
  cameAt: number;
  /** Until when it is watched. */
  until: number;
}

/** Finds nothing while the waiting glass lies over all. */
function findAt(document: Document, { x, y }: { x: number; y: number }): Found | undefined {
  const element = document.elementFromPoint(x, y);
  if (!element || element.closest('kav-waiting-glass')) return undefined;
  const control = element.closest(controls);
  const caption = control ? (control.ariaLabel ?? control.textContent.trim()) : '';
  return {
    control: control ?? element,
    caption,
    holder: element.closest(holders),
    dialog: element.closest('[role=dialog]'),
  };
}

/** Some buttons change their captions when pressed, and some are drawn anew: to whoever presses they are the same. */
const isSame = (one?: Found, other?: Found): boolean =>
  one?.control === other?.control || (one?.caption === other?.caption && one?.holder === other?.holder);

/** A busy page hears of a press late. Some devices date them hours back, which would bar every press until then. */
const timeOf = ({ timeStamp }: Event): number => Math.max(timeStamp, performance.now() - settling);

/** Knows what lies where somebody presses, and since when. */
class PressedPlace {
  private readonly document = inject(DOCUMENT);
  private place: Place | null = null;
  private timer = 0;

  /** Whether the press goes on in one place, where something else has only just come. */
  press(event: PointerEvent): boolean {
    const { x, y } = event;
    const at = timeOf(event);
    // What has come since the last look counts, too.
    this.look();
    const { place } = this;
    const found = findAt(this.document, event);
    const last =
      place && Math.hypot(x - place.x, y - place.y) < reach
        ? place
        : { pressed: found, lying: found, presses: 0, pressedAt: at, cameAt: -Infinity };
    const isOtherDialog = Boolean(found?.dialog) && found?.dialog !== last.pressed?.dialog;
    const isNew = at - last.cameAt < (isOtherDialog ? settlingOfDialogs : settling);
    // Who was not heard once may try again soon. Whoever presses on and on has still not looked.
    const isHasty = last.presses > 2 && at - last.pressedAt < settling;
    const isTooSoon = (isNew || isHasty) && !isSame(found, last.pressed);
    const isBarred = found?.control.matches(':disabled') ?? false;
    this.place = {
      x,
      y,
      pressed: isTooSoon || isBarred ? last.pressed : found,
      presses: last.presses + 1,
      pressedAt: at,
      lying: found ?? last.lying,
      cameAt: last.cameAt,
      until: at + watching,
    };
    this.timer ||= window.setTimeout(this.watch, betweenLooks);
    return isTooSoon;
  }

  /** Whether something else has come since the finger went down, which it would reach when it is lifted. */
  isExchanged(): boolean {
    this.look();
    return this.place !== null && !isSame(this.place.lying, this.place.pressed);
  }

  forget(): void {
    this.place = null;
  }

  private readonly watch = (): void => {
    this.look();
    this.timer = this.place ? window.setTimeout(this.watch, betweenLooks) : 0;
  };

  private look(): void {
    const { place } = this;
    if (!place) return;
    const now = performance.now();
    const found = findAt(this.document, place);
    if (!found) place.until = now + watching;
    else if (!isSame(found, place.lying)) place.cameAt = now;
    place.lying = found ?? place.lying;
    if (now > place.until) this.forget();
  }
}

/**
 * Keeps presses that go on in one place from what has only just come there: the next page, the next line, a dialog, or
 * what lay behind one. Whoever presses on, since the server takes its time, would order what he has not read. Nor does
 * any press reach a closed dialog that is still to be seen.
 */
export function ignoreRepeatedPresses(): void {
  const document = inject(DOCUMENT);
  const openEntries = inject(Store).selectSignal(selectOpenModals);
  const place = new PressedPlace();
  /** Whether the last press came too soon. Null once its click has followed. */
  let isTooSoon: boolean | null = null;

  // A button that is barred while it works hears no click, but its presses count.
  const follow = (event: PointerEvent): void => void (isTooSoon = place.press(event));
  const check = (event: MouseEvent): void => {
    const dialog = (event.target as Element).closest('kav-hosted-modal > kav-modal');
    const isClosed = dialog !== null && !openEntries().some(({ id }) => id === dialog.id);
    // Clicks of the keyboard, and those that screen readers make, follow no press.
    const isLate = event.detail > 0 && isTooSoon !== null && (isTooSoon || place.isExchanged());
    isTooSoon = null;
    if (!isClosed && !isLate) return void (heardAt = performance.now());
    event.preventDefault();
    event.stopImmediatePropagation();
  };
  // Whoever types or scrolls in between does not press on and on. A swipe cancels its pointer.
  const forget = (): void => place.forget();

  const end = new AbortController();
  const options = { capture: true, signal: end.signal };
  document.addEventListener('pointerdown', follow, options);
  document.addEventListener('click', check, options);
  for (const event of ['keydown', 'pointercancel', 'wheel']) {
    document.addEventListener(event, forget, { ...options, passive: true });
  }
  inject(DestroyRef).onDestroy(() => {
    end.abort();
    forget();
  });
}
