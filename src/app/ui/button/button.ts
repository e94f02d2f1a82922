import { Component, computed, inject, input, output } from '@angular/core';
import { Modifiers, trackingData, withModifiers } from '#app/ui/bem';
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
  readonly modifier = input<Modifiers>();
  readonly caption = input<string>();
  /** Names a button that is only an icon, or one whose caption many share; then it begins with the caption. */
  readonly label = input<string>();
  readonly disabled = input<boolean>();
  readonly icon = input<string>();
  readonly iconLeft = input<boolean>();
  readonly pageName = input('');
  readonly buttonClassName = input('');
  readonly opacity = input<boolean>();
  readonly kavClick = output<MouseEvent>();

  private readonly screenDimensionService = inject(ScreenDimensionService);

  protected readonly isCheckoutButton = computed(
    () => this.pageName() === 'CartOverlay' && !this.screenDimensionService.upLg(),
  );
  protected readonly classes = computed(() => withModifiers('button', this.modifier()));
  protected readonly captionClasses = computed(() => {
    if (!this.icon()) return 'button__caption';
    if (this.isCheckoutButton()) return withModifiers('button__caption', 'withIconCheckout');
    return withModifiers('button__caption', `withIcon ${this.iconLeft() ? 'iconLeft' : ''}`);
  });
  protected readonly trackingData = computed(() =>
    trackingData('button_click', this.caption() ?? this.label(), this.pageName()),
  );
}
