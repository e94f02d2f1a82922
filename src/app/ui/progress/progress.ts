import { Component, computed, input } from '@angular/core';

/** How much of a target is reached. What is left to do stands between its tags. */
@Component({
  selector: 'kav-progress',
  template: `
    <div class="progress" [class.progress--done]="share() === 100" [style.--value]="share() + '%'">
      <span><ng-content /></span>
      <span
        aria-valuemax="100"
        aria-valuemin="0"
        class="progress__track"
        role="progressbar"
        [attr.aria-label]="label()"
        [attr.aria-valuenow]="share()"
      >
        <span class="progress__bar"></span>
      </span>
      @if (from() || to()) {
        <span class="progress__legend">
          <span>{{ from() }}</span>
          <span>{{ to() }}</span>
        </span>
      }
    </div>
  `,
})
export class Progress {
  readonly value = input.required<number>();
  readonly target = input(100);
  /** Says to screen readers what it measures. */
  readonly label = input.required<string>();
  /** Ready texts below the two ends. */
  readonly from = input('');
  readonly to = input('');

  /** In whole per cent. It is full only when the target is reached, and without a target there is nothing to do. */
  protected readonly share = computed(() => {
    const [value, target] = [this.value(), this.target()];
    return value >= target ? 100 : Math.max(0, Math.floor((100 * value) / target));
  });
}
