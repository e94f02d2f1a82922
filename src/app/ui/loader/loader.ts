import { Component, computed, inject, input } from '@angular/core';
import { toSignal } from '@angular/core/rxjs-interop';
import { TranslatePipe } from '@ngx-translate/core';
import { map, of, switchMap, timer } from 'rxjs';
import { LoaderService, PageLoader } from '#app/core/loader/loader-service';
import { TopLayer } from '#app/ui/float/top-layer';
import { WaitingGlass } from './waiting-glass';

/** Requests often follow one another, and a glass that is seen must not blink in between. */
const runsOfRequests = (service: LoaderService, isHeld: () => boolean) =>
  toSignal(
    service.isLoading.pipe(
      switchMap((isLoading) => (isLoading || isHeld() ? of(isLoading) : timer(50).pipe(map(() => false)))),
    ),
  );

/**
 * One glass for both overlays: it stands on while they take turns. The text of a request goes first. Where a request
 * outlasts its glass, a line says so, through which everything can be pressed.
 */
@Component({
  selector: 'kav-loader',
  imports: [TopLayer, TranslatePipe, WaitingGlass],
  template: `
    @if (isShown()) {
      <kav-waiting-glass [text]="text()" />
    } @else if (requests.lateRequests()) {
      <p class="late" kavTopLayer role="status">
        <span class="late__text">{{ 'core.loader.late' | translate }}</span>
      </p>
    }
  `,
  styleUrl: './loader.css',
})
export class Loader {
  /** Something else tells the user to wait. */
  readonly isHeld = input(false);

  protected readonly requests = inject(LoaderService);
  private readonly screens = inject(PageLoader);
  private readonly areRequestsRunning = runsOfRequests(this.requests, this.isHeld);
  private readonly isScreenWaiting = toSignal(this.screens.isLoading);
  private readonly requestText = toSignal(this.requests.loadingText);
  private readonly screenText = toSignal(this.screens.loadingText);

  protected readonly isShown = computed(
    () => !this.isHeld() && (this.areRequestsRunning() || this.isScreenWaiting()),
  );
  protected readonly text = computed(() =>
    this.areRequestsRunning() ? this.requestText() : this.screenText(),
  );
}
