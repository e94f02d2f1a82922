/*
 * Clamps a paragraph to two lines with CSS and measures after rendering whether text is cut off. A
 * resize observer keeps that answer current, and the button to unfold appears only when there is
 * something to unfold.
 */
import {
  afterNextRender,
  Component,
  DestroyRef,
  ElementRef,
  inject,
  input,
  signal,
  viewChild,
} from '@angular/core';
import { TranslatePipe } from '@ngx-translate/core';

/** Two lines of a text; a longer one unfolds at a press. */
@Component({
  selector: 'kav-folded-text',
  imports: [TranslatePipe],
  template: `
    <p #paragraph [class.folded]="!isOpen()">{{ text() }}</p>
    @if (isLong()) {
      <button
        class="button button--link"
        type="button"
        [attr.aria-expanded]="isOpen()"
        (click)="isOpen.set(!isOpen())"
      >
        {{ (isOpen() ? 'shared.delivery.show-less' : 'shared.delivery.show-more') | translate }}
      </button>
    }
  `,
  styles: `
    :host {
      display: block;
    }
    p {
      margin: 0;
    }
    .folded {
      display: -webkit-box;
      overflow: hidden;
      -webkit-box-orient: vertical;
      -webkit-line-clamp: 2;
    }
  `,
})
export class FoldedText {
  private readonly paragraph = viewChild.required<ElementRef<HTMLElement>>('paragraph');

  readonly text = input.required<string>();

  protected readonly isLong = signal(false);
  protected readonly isOpen = signal(false);

  /**
   * The destroy reference is fetched here because the callback runs later, outside the injection
   * context, where inject() would throw. The paragraph, in turn, can be read only once the view
   * exists.
   */
  constructor() {
    const destroyRef = inject(DestroyRef);
    afterNextRender(() => {
      const { nativeElement: paragraph } = this.paragraph();
      const observer = new ResizeObserver(() => {
        // Measured only while folded. With lines of 20 pixels, a text of five lines gives 100
        // against 40, so it is long; unfolded, both are 100, and measuring then would remove the
        // button that folds it again.
        if (!this.isOpen()) this.isLong.set(paragraph.scrollHeight > paragraph.clientHeight);
      });
      observer.observe(paragraph);
      destroyRef.onDestroy(() => observer.disconnect());
    });
  }
}
