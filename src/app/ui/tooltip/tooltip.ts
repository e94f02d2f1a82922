import { booleanAttribute, Component, computed, input, signal } from '@angular/core';
import { TranslatePipe } from '@ngx-translate/core';
import { trackingData, withModifiers } from '#app/ui/bem';
import { ClickOutside } from '#app/ui/click-outside/click-outside';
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
  host: { '(click)': '$event.stopPropagation()' },
})
export class TooltipComponent {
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

  protected toggleContent(): void {
    this.isContentOpen.update((isOpen) => this.clickable() && !isOpen);
  }

  protected close(): void {
    this.isContentOpen.set(false);
  }
}
