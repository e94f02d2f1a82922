import { Component, input, output } from '@angular/core';
import { TranslatePipe } from '@ngx-translate/core';
import { ButtonComponent } from '#app/ui/button/button';
import { MarkedText } from '#app/ui/marked-text/marked-text';
import { NoTooltip } from '#app/ui/no-tooltip';

/**
 * The content of a short dialog: a title, a text and one or two answers. What it holds stands below the text, but for a
 * button with the attribute "answer".
 */
@Component({
  selector: 'kav-question',
  hostDirectives: [NoTooltip],
  imports: [ButtonComponent, MarkedText, TranslatePipe],
  template: `
    <header class="modal__head">
      <h2 class="modal__title">{{ title() | translate }}</h2>
    </header>
    <div class="modal__content">
      @if (text(); as text) {
        <p><kav-marked-text [text]="text" [values]="textParameters()" /></p>
      }
      <ng-content />
    </div>
    <footer class="modal__foot">
      <ng-content select="[answer]" />
      @if (cancel(); as caption) {
        <kav-button
          buttonType="button"
          modifier="rounded bordered responsive"
          [caption]="caption | translate"
          [pageName]="pageName()"
          (kavClick)="answered.emit(false)"
        />
      }
      <kav-button
        buttonType="button"
        modifier="rounded common responsive"
        [caption]="confirm() | translate"
        [pageName]="pageName()"
        (kavClick)="answered.emit(true)"
      />
    </footer>
  `,
})
export class Question {
  /** Translation keys. */
  readonly title = input.required<string>();
  readonly text = input<string>();
  readonly confirm = input.required<string>();
  readonly cancel = input<string | null>();

  readonly textParameters = input<Record<string, unknown>>();
  readonly pageName = input('');
  /** Whether the user agrees. */
  readonly answered = output<boolean>();
}
