/*
 * Puts the waiting glass on the screen through two components, the second of which holds its own
 * back while the first overlay stands. A start of loading counts at once, an end only after 50 ms:
 * a request that begins 30 ms after the last one ended cancels the timer through `switchMap`, and
 * the glass stays.
 */
import { Component, computed, inject } from '@angular/core';
import { toSignal } from '@angular/core/rxjs-interop';
import { map, of, switchMap, timer } from 'rxjs';
import { LoaderService, LoaderServiceV2 } from './loader-service';
import { WaitingGlass } from './waiting-glass';

/** Requests often follow one another, and the glass must not blink in between. */
const runsOfRequests = (service: LoaderService) =>
  toSignal(
    service.isLoading.pipe(
      switchMap((isLoading) => (isLoading ? of(true) : timer(50).pipe(map(() => false)))),
    ),
  );

@Component({
  selector: 'kav-loader',
  imports: [WaitingGlass],
  template: `@if (isLoading()) {
    <kav-waiting-glass [text]="text()" />
  }`,
})
export class Loader {
  private readonly loaderService = inject(LoaderService);
  protected readonly isLoading = runsOfRequests(this.loaderService);
  protected readonly text = toSignal(this.loaderService.loadingText);
}

/** Gives way to the first overlay, so that never two glasses stand on the screen. */
@Component({
  selector: 'kav-loader-v2',
  imports: [WaitingGlass],
  template: `@if (isShown()) {
    <kav-waiting-glass [text]="text()" />
  }`,
})
export class LoaderV2 {
  private readonly loaderServiceV2 = inject(LoaderServiceV2);
  private readonly isLoading = toSignal(this.loaderServiceV2.isLoading);
  private readonly isCovered = runsOfRequests(inject(LoaderService));
  /**
   * The 50 ms count here too, so this glass waits until the other is really gone, not merely
   * between two requests.
   */
  protected readonly isShown = computed(() => this.isLoading() && !this.isCovered());
  protected readonly text = toSignal(this.loaderServiceV2.loadingText);
}
