import { Component, computed, effect, inject, input, signal } from '@angular/core';
import { TranslatePipe } from '@ngx-translate/core';
import { LoaderService } from '#app/core/loader/loader-service';
import { TopLayer } from '#app/ui/float/top-layer';
import { WaitingGlass } from './waiting-glass';

/** From the end of one wait to the next, in milliseconds. */
const pause = 50;

/** Where something outlasts its glass, a line says so, through which everything can be pressed. */
@Component({
  selector: 'kav-loader',
  imports: [TopLayer, TranslatePipe, WaitingGlass],
  template: `
    @if (isShown()) {
      <kav-waiting-glass [text]="loader.loadingText()" />
    } @else if (loader.isLate()) {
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

  protected readonly loader = inject(LoaderService);
  private readonly isWaiting = computed(() => !this.isHeld() && this.loader.isLoading());
  protected readonly isShown = signal(false);

  constructor() {
    effect((onCleanup) => {
      if (this.isWaiting()) return this.isShown.set(true);
      // Requests often follow one another, and a glass that is seen must not blink in between.
      const end = setTimeout(() => this.isShown.set(false), pause);
      onCleanup(() => clearTimeout(end));
    });
  }
}
