import { Component, computed, inject, input, output } from '@angular/core';
import { trackingData, withModifiers } from '#app/ui/bem';
import { Icon } from '#app/ui/icon/icon';
import { ScreenDimensionService } from '#app/ui/screen/screen-dimension-service';

/**
 * Every button with a caption. `modifier` says what it is for: "rounded common" is the one main action of a
 * view, "rounded bordered" the other way. Without `buttonType` it submits the form around it.
 */
@Component({
  selector: 'kav-button',
  imports: [Icon],
  templateUrl: './button.html',
})
export class ButtonComponent {
  readonly buttonType = input<'submit' | 'button'>('submit');
  readonly modifier = input<string>();
  readonly caption = input<string>();
  readonly disabled = input<boolean>();
  readonly icon = input<string>();
  readonly iconLeft = input<boolean>();
  readonly pageName = input('');
  readonly buttonClassName = input('');
  readonly opacity = input<boolean>();
  readonly kavClick = output<MouseEvent>();

  private readonly isNarrow = !inject(ScreenDimensionService).upLg;

  protected readonly isCheckoutButton = computed(() => this.isNarrow && this.pageName() === 'CartOverlay');
  protected readonly classes = computed(() => withModifiers('button', this.modifier()));
  protected readonly captionClasses = computed(() => {
    if (!this.icon()) return 'button__caption';
    if (this.isCheckoutButton()) return withModifiers('button__caption', 'withIconCheckout');
    return withModifiers('button__caption', `withIcon ${this.iconLeft() ? 'iconLeft' : ''}`);
  });
  protected readonly trackingData = computed(() =>
    trackingData('button_click', this.caption(), this.pageName()),
  );
}
