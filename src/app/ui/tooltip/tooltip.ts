import {
  afterRenderEffect,
  booleanAttribute,
  Component,
  computed,
  ElementRef,
  input,
  signal,
  viewChild,
} from '@angular/core';
import { TranslatePipe } from '@ngx-translate/core';
import { trackingData, withModifiers } from '#app/ui/bem';
import { ClickOutside } from '#app/ui/click-outside/click-outside';
import { Icon } from '#app/ui/icon/icon';
import { uniqueId } from '#app/ui/unique-id';

/** Pixels between a text and the edge of the window. */
const gap = 8;

/**
 * A small sign that explains what stands beside it; the explanation stands between its tags. It shows under
 * the pointer and on focus, or, when `clickable`, until the next click elsewhere.
 */
@Component({
  selector: 'kav-tooltip',
  imports: [ClickOutside, Icon, TranslatePipe],
  templateUrl: './tooltip.html',
  // The click is not meant for the row or card around the sign.
  host: {
    '(click)': '$event.stopPropagation()',
    '(focusin)': 'keepInWindow()',
    '(mouseenter)': 'keepInWindow()',
  },
})
export class TooltipComponent {
  private readonly info = viewChild.required<ElementRef<HTMLElement>>('info');

  /** What is explained, for the tag manager. */
  readonly content = input<string>();
  /** Where the text stands: "form" and "left" at the end of the sign, "bottom" below it. */
  readonly infoModifier = input<string>();
  readonly pageName = input<string>();
  readonly clickable = input(false, { transform: booleanAttribute });

  protected readonly infoId = uniqueId('tooltip');
  protected readonly isContentOpen = signal(false);
  protected readonly icon = computed(() =>
    this.pageName() === 'home-pr' && !this.clickable() ? 'promo-info' : 'info',
  );
  protected readonly classes = computed(() =>
    withModifiers('tooltip', this.infoModifier(), { clickable: this.clickable() }),
  );
  protected readonly trackingData = computed(() =>
    trackingData('icon_click', this.content(), this.pageName()),
  );

  constructor() {
    afterRenderEffect(() => {
      if (this.isContentOpen()) this.keepInWindow();
    });
  }

  protected toggleContent(): void {
    this.isContentOpen.update((isOpen) => this.clickable() && !isOpen);
  }

  protected close(): void {
    this.isContentOpen.set(false);
  }

  /** Moves a text beside the edge of the window inwards. */
  protected keepInWindow(): void {
    const info = this.info().nativeElement;
    info.style.translate = 'none';
    const { left, right } = info.getBoundingClientRect();
    const free = document.documentElement.clientWidth - gap;
    info.style.translate = `${Math.max(gap - left, 0) + Math.min(free - right, 0)}px`;
  }
}
