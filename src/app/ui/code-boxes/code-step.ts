import {
  booleanAttribute,
  Component,
  computed,
  DestroyRef,
  ElementRef,
  inject,
  input,
  output,
  viewChild,
  ViewEncapsulation,
} from '@angular/core';
import { TranslatePipe } from '@ngx-translate/core';
import { AlertComponent } from '#app/ui/alert/alert';
import { AlertService } from '#app/core/messages/alert-service';
import { ButtonComponent } from '#app/ui/button/button';
import { NoTooltip } from '#app/ui/no-tooltip';
import { CodeBoxes } from './code-boxes';

/**
 * The screen that takes a one-time code, the same wherever one is asked for. Between its tags stand a back button, a
 * `[sent]` part that says where the code went, a `[blocked]` part in place of the boxes while nobody can type a code,
 * and below the button whatever else the flow offers, such as a new code.
 */
@Component({
  selector: 'kav-code-step',
  hostDirectives: [NoTooltip],
  imports: [AlertComponent, ButtonComponent, CodeBoxes, TranslatePipe],
  template: `
    <form class="code-step" novalidate (submit)="$event.preventDefault(); send()">
      <ng-content select="kav-back-button" />
      <h1>{{ title() }}</h1>
      @if (isBlocked()) {
        <ng-content select="[blocked]" />
      } @else {
        <ng-content select="[sent]" />
        <!-- Enter may come before the button has been switched on. -->
        <kav-code-boxes
          [inOne]="inOne()"
          (autofilled)="send()"
          (input)="isRefused() || alertService.reset()"
          (keydown.enter)="$event.preventDefault(); send()"
        />
        @if (secondsLeft() !== undefined) {
          <p class="code-step__time">
            {{ 'ui.code-boxes.time-left' | translate }} <b role="timer">{{ timeLeft() }}</b>
          </p>
        }
      }
      <kav-alert />
      <kav-button
        #button
        modifier="rounded responsive common bigFont"
        [caption]="caption()"
        [disabled]="!canSend()"
        [pageName]="pageName()"
      />
      <ng-content />
    </form>
  `,
  styleUrl: './code-step.css',
  encapsulation: ViewEncapsulation.None,
})
export class CodeStep {
  private readonly boxes = viewChild(CodeBoxes);
  private readonly button = viewChild.required<unknown, ElementRef<HTMLElement>>('button', {
    read: ElementRef,
  });
  protected readonly alertService = inject(AlertService);

  readonly title = input.required<string>();
  readonly caption = input.required<string>();
  readonly pageName = input('');
  /** How long the code is valid, where people are told. */
  readonly secondsLeft = input<number>();
  readonly isBlocked = input(false);
  /** Only a new code helps. What says so stays while somebody types all the same. */
  readonly isRefused = input(false);
  readonly isBusy = input(false);
  readonly inOne = input(false, { transform: booleanAttribute });
  /** The six digits. */
  readonly entered = output<string>();

  protected readonly canSend = computed(
    () => Boolean(this.boxes()?.isComplete()) && !this.isBlocked() && !this.isRefused() && !this.isBusy(),
  );
  protected readonly timeLeft = computed(() => {
    const seconds = this.secondsLeft() ?? 0;
    return [Math.floor(seconds / 60), seconds % 60].map((part) => String(part).padStart(2, '0')).join(':');
  });

  constructor() {
    // A phone's keyboard comes over the page, and over the button with it.
    const screen = window.visualViewport;
    const show = () => this.button().nativeElement.scrollIntoView({ block: 'nearest' });
    screen?.addEventListener('resize', show);
    inject(DestroyRef).onDestroy(() => screen?.removeEventListener('resize', show));
  }

  focus(): void {
    this.boxes()?.focus();
  }

  /** For the next code. */
  clear(): void {
    this.boxes()?.clear();
  }

  protected send(): void {
    if (this.canSend()) this.entered.emit(this.boxes()?.code() ?? '');
  }
}
