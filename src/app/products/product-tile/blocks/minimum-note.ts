/*
 * Turns the tile's minimum quantity into a short note with a tooltip, which can hold a button that
 * raises the order through `tile.amendToMinimum`. Everything hangs on `text`: while it is null,
 * nothing is rendered.
 */
import { Component, computed, inject } from '@angular/core';
import { TranslatePipe } from '@ngx-translate/core';
import { PageName } from '#app/core/config/page-name';
import { ButtonComponent } from '#app/ui/button/button';
import { TooltipComponent } from '#app/ui/tooltip/tooltip';
import { injectPackageCounts } from '../../package-names';
import { Tile } from '../tile';

/** Says that the cart asks for more of the product, and adds it at one touch. */
@Component({
  selector: 'kav-product-minimum-note',
  imports: [ButtonComponent, TooltipComponent, TranslatePipe],
  template: `
    @if (text(); as text) {
      <span class="product__measures">{{ text.key + '-short' | translate: text }}</span>
      <kav-tooltip clickable>
        {{ text.key + '-tooltip' | translate: text }}
        @if (canAmend()) {
          <kav-button
            buttonType="button"
            modifier="common"
            [caption]="'cart.errors.amend-to-moq' | translate"
            (kavClick)="tile.amendToMinimum()"
          />
        }
      </kav-tooltip>
    }
  `,
  styles: `
    :host {
      display: contents;
    }
  `,
})
export class ProductMinimumNote {
  private readonly amountOf = injectPackageCounts();
  protected readonly tile = inject(Tile);

  protected readonly text = computed(() => {
    const { minimumOrderQuantity = 0, subCode, unitOfMeasure } = this.tile.minimumQuantity() ?? {};
    const keys: Record<string, string> = {
      BackOrder: 'min-back-order-qty',
      IndividualSku: 'min-non-back-order-qty',
    };
    // Only these two codes have texts; another one, or no minimum at all, gives null. For
    // 'IndividualSku' the key is 'cart.errors.min-non-back-order-qty', to which the template adds
    // '-short' or '-tooltip'. The same object serves as the parameters, so the translations can
    // use `minimum`.
    const key = keys[subCode ?? ''];
    return key
      ? {
          key: `cart.errors.${key}`,
          minimum: this.amountOf(minimumOrderQuantity, unitOfMeasure),
        }
      : null;
  });
  /**
   * Gifts, order templates and order suggestions keep the note but get no button.
   */
  protected readonly canAmend = computed(() => {
    const page = this.tile.pageName();
    return (
      !this.tile.record().isGift && page !== PageName.ORDERTEMPLATES && page !== PageName.ORDERSUGGESTIONS
    );
  });
}
