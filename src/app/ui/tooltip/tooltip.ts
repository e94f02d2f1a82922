import {
  afterRenderEffect,
  booleanAttribute,
  Component,
  computed,
  ElementRef,
  inject,
  input,
  signal,
  viewChild,
} from '@angular/core';
import { TranslatePipe } from '@ngx-translate/core';
import { trackingData, withModifiers } from '#app/ui/bem';
import { ClickOutside } from '#app/ui/click-outside/click-outside';
import { floatAt, FloatPlace } from '#app/ui/float/float-at';
import { Icon } from '#app/ui/icon/icon';
import { uniqueId } from '#app/ui/unique-id';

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
    '(focusin)': 'isPointedAt.set(true)',
    '(focusout)': 'isPointedAt.set(false)',
    '(mouseenter)': 'isPointedAt.set(true)',
    '(mouseleave)': 'isPointedAt.set(false)',
  },
})
export class TooltipComponent {
  private readonly info = viewChild.required<ElementRef<HTMLElement>>('info');

  /** What is explained, for the tag manager; also the explanation itself where nothing stands between the tags. */
  readonly content = input<string>();
  /** Where the text stands: "form" and "left" at the end of the sign, "bottom" below it. */
  readonly infoModifier = input<string>();
  readonly pageName = input<string>();
  readonly clickable = input(false, { transform: booleanAttribute });

  protected readonly infoId = uniqueId('tooltip');
  protected readonly isContentOpen = signal(false);
  protected readonly isPointedAt = signal(false);
  protected readonly isShown = computed(() => (this.clickable() ? this.isContentOpen() : this.isPointedAt()));
  protected readonly icon = computed(() =>
    this.pageName() === 'home-pr' && !this.clickable() ? 'promo-info' : 'info',
  );
  protected readonly classes = computed(() =>
    withModifiers('tooltip', this.infoModifier(), { clickable: this.clickable() }),
  );
  protected readonly trackingData = computed(() =>
    trackingData('icon_click', this.content(), this.pageName()),
  );

  private readonly place = computed((): FloatPlace => {
    const words = this.infoModifier()?.split(' ') ?? [];
    const isAtEnd = words.includes('left') || words.includes('form');
    return { side: words.includes('bottom') ? 'below' : 'above', align: isAtEnd ? 'end' : 'center' };
  });

  constructor() {
    const element = inject<ElementRef<HTMLElement>>(ElementRef).nativeElement;
    afterRenderEffect((onCleanup) => {
      const sign = this.isShown() && element.querySelector('button');
      if (sign) onCleanup(floatAt(sign, this.info().nativeElement, this.place()));
    });
  }

  protected toggleContent(): void {
    this.isContentOpen.update((isOpen) => this.clickable() && !isOpen);
  }

  protected close(): void {
    this.isContentOpen.set(false);
    // Touch screens have no pointer that leaves.
    this.isPointedAt.set(false);
  }
}
