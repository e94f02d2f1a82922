import { effect, inject } from '@angular/core';
import { GuardsCheckEnd, Router } from '@angular/router';
import { filter, fromEvent, switchMap, take, takeUntil } from 'rxjs';

/** The way back of Android, button or gesture. The compiler does not know it yet. */
interface CloseWatcher {
  onclose: () => void;
}
type CloseWatcherType = new (options: { signal: AbortSignal }) => CloseWatcher;

/** What lies over the page now, the last one on top. */
const layers: object[] = [];

export const isPageCovered = (): boolean => layers.length > 0;

/**
 * Escape and the browser's way back close what lies over the page, and the page stays. What opened last closes
 * first. `close` may also ask, or leave it open. Where the page does not stay, `leave` closes it for good.
 */
export function closeOnRequest(isOpen: () => boolean, close: () => void, leave = close): void {
  const router = inject(Router);
  effect((onCleanup) => {
    if (!isOpen()) return;
    const layer = {};
    layers.push(layer);
    const end = new AbortController();
    const closeOnTop = () => {
      const isOnTop = layers.at(-1) === layer;
      if (isOnTop) close();
      return isOnTop;
    };
    onEscape(closeOnTop, end.signal);
    watch(closeOnTop, end.signal);
    holdPage(closeOnTop, end.signal);
    closeWithPage(leave, router, end.signal);
    onCleanup(() => {
      layers.splice(layers.indexOf(layer), 1);
      end.abort();
    });
  });
}

function onEscape(close: () => void, signal: AbortSignal): void {
  const isEscape = ({ key }: KeyboardEvent) => key === 'Escape';
  window.addEventListener('keydown', (event) => isEscape(event) && close(), { signal });
  // The watcher would hear the key as well, even where a list inside has answered it.
  const keepFromWatcher = (event: KeyboardEvent) => isEscape(event) && event.preventDefault();
  window.addEventListener('keydown', keepFromWatcher, { signal, capture: true });
}

/** One step back may reach several watchers, where nobody has touched the page since the last one. */
function watch(close: () => void, signal: AbortSignal): void {
  const { CloseWatcher } = window as { CloseWatcher?: CloseWatcherType };
  if (!CloseWatcher) return;
  new CloseWatcher({ signal }).onclose = () => {
    close();
    watch(close, signal);
  };
}

/**
 * Browsers let a page keep a step back within the client, once for each time that somebody has touched the page, so
 * nobody is trapped.
 */
function holdPage(close: () => boolean, signal: AbortSignal): void {
  const { navigation } = window as { navigation?: Navigation };
  const stay = (event: NavigateEvent) => {
    const isBack =
      event.navigationType === 'traverse' && event.destination.index < (navigation?.currentEntry?.index ?? 0);
    if (isBack && event.cancelable && close()) event.preventDefault();
  };
  navigation?.addEventListener('navigate', stay, { signal });
}

/**
 * Safari before 26.2 lets no page keep a step back, and nobody one forward. What lies over the page closes as soon as it
 * may be left: the next address may open a dialog of its own.
 */
function closeWithPage(leave: () => void, router: Router, signal: AbortSignal): void {
  fromEvent(window, 'popstate')
    .pipe(
      // A guard may lead elsewhere, which is a navigation of its own.
      switchMap(() => router.events),
      filter((event) => event instanceof GuardsCheckEnd),
      filter(({ shouldActivate, urlAfterRedirects }) => shouldActivate && urlAfterRedirects !== router.url),
      take(1),
      takeUntil(fromEvent(signal, 'abort')),
    )
    .subscribe(leave);
}
