/*
 * Lays the given content in one row inside a view and shows two buttons while the row is wider
 * than that view. An observer keeps `isOverflowing` up to date. The buttons call `scroll` with a
 * signed step, and it reads the position afresh from the element, so scrolling by finger needs no
 * bookkeeping.
 */
import { Component, DestroyRef, ElementRef, inject, signal, viewChild, AfterViewInit } from '@angular/core';
import { TranslatePipe } from '@ngx-translate/core';
import { Icon } from '#app/ui/icon/icon';

const step = 200;

/** One row of chips, pictures or products that scrolls sideways: by finger, or by two buttons with a mouse. */
@Component({
  selector: 'kav-scroll-strip',
  imports: [Icon, TranslatePipe],
  template: `
    <div #view class="scroll-strip__view">
      <div #row class="scroll-strip__row"><ng-content /></div>
    </div>
    @if (isOverflowing()) {
      <button
        class="scroll-strip__button"
        type="button"
        [attr.aria-label]="'ui.scroll-strip.back' | translate"
        (click)="scroll(-step)"
      >
        <kav-icon name="arrow-left" />
      </button>
      <button
        class="scroll-strip__button"
        type="button"
        [attr.aria-label]="'ui.scroll-strip.forward' | translate"
        (click)="scroll(step)"
      >
        <kav-icon name="arrow-right" />
      </button>
    }
  `,
})
export class ScrollStrip implements AfterViewInit {
  private readonly view = viewChild.required<ElementRef<HTMLElement>>('view');
  private readonly row = viewChild.required<ElementRef<HTMLElement>>('row');
  private readonly destroyRef = inject(DestroyRef);

  protected readonly step = step;
  readonly isOverflowing = signal(false);

  ngAfterViewInit(): void {
    const [view, row] = [this.view().nativeElement, this.row().nativeElement];
    // The first report comes without a resize, soon after observing. The view changes with its
    // surroundings and the row with its content, so both are watched.
    const observer = new ResizeObserver(() => this.isOverflowing.set(row.scrollWidth > view.clientWidth));
    observer.observe(view);
    observer.observe(row);
    this.destroyRef.onDestroy(() => observer.disconnect());
  }

  /** At either end it goes on from the other one. From right to left the browser counts below nought. */
  protected scroll(by: number): void {
    const view = this.view().nativeElement;
    const end = view.scrollWidth - view.clientWidth;
    const at = Math.abs(view.scrollLeft);
    // Positions can be fractional while the widths are rounded, so one pixel short of the end
    // counts as the end.
    const isAtEnd = by > 0 ? at >= end - 1 : at <= 0;
    // With 1000 px of content in a 300 px view `end` is 700: forward from 600 asks for 800, the
    // browser stops at 700, and the next press goes to 0.
    const left = isAtEnd ? (by > 0 ? 0 : end) : at + by;
    const flow = getComputedStyle(view).direction === 'rtl' ? -1 : 1;
    view.scrollTo({ left: left * flow });
  }
}
