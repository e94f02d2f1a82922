/*
 * Renders pairs of a title and a text as a definition list whose columns adapt to the width.
 */
import { Component, input } from '@angular/core';
import { TranslatePipe } from '@ngx-translate/core';

/**
 * The title also tracks the entry in the template, so titles must differ within one list. A text
 * that changes under the same title then updates its place instead of building a new one.
 */
interface Figure {
  /** A translation key. */
  title: string;
  /**
   * Shown as it stands: the caller has already translated or formatted it.
   */
  text: string;
  /**
   * Colours the text as wrong; left out, it counts as false.
   */
  isNegative?: boolean;
}

/** How an account stands, at a glance. */
@Component({
  selector: 'kav-figures',
  imports: [TranslatePipe],
  template: `
    <dl class="figures">
      @for (figure of figures(); track figure.title) {
        <div>
          <dt class="figures__title">{{ figure.title | translate }}</dt>
          <dd class="figures__text" [class.figures__text--negative]="figure.isNegative">{{ figure.text }}</dd>
        </div>
      }
    </dl>
  `,
  styles: `
    .figures {
      display: grid;
      grid-template-columns: repeat(auto-fit, minmax(min(10rem, 45%), 1fr));
      gap: var(--space-3) var(--space-4);
      margin: 0 0 var(--space-4);
      padding: var(--space-4);
      border-radius: var(--radius-l);
      background: var(--color-sunken);
    }
    .figures__title {
      font-size: var(--text-s);
      color: var(--color-text-quiet);
    }
    .figures__text {
      margin: 0;
      font-weight: var(--weight-strong);
      overflow-wrap: anywhere;
    }
    .figures__text--negative {
      color: var(--color-wrong);
    }
  `,
})
export class Figures {
  readonly figures = input.required<readonly Figure[]>();
}
