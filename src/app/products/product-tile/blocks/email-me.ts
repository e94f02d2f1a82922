/*
 * Offers a button that asks for word of a product's return, to buyers and only with the feature
 * on. It is disabled while the request runs and gives way to a disabled confirmation once the
 * product has been asked for. Both states are read from `BackInStock`, so other tiles of the
 * product follow.
 */
import { Component, inject } from '@angular/core';
import { TranslatePipe } from '@ngx-translate/core';
import { ButtonComponent } from '#app/ui/button/button';
import { BackInStock } from '../back-in-stock';
import { Tile } from '../tile';

/** Takes the place of the quantity while a product is out of stock. */
@Component({
  selector: 'kav-product-email-me',
  imports: [ButtonComponent, TranslatePipe],
  template: `
    @if (tile.context.isBuying && tile.context.features.BackInStockSubscription) {
      @if (backInStock.isAsked(tile.record())) {
        <kav-button
          [disabled]="true"
          icon="check"
          modifier="no-border"
          [opacity]="true"
          [caption]="'shared.product.notificationSet' | translate"
          [pageName]="tile.pageName()"
        />
      } @else {
        <kav-button
          buttonType="button"
          modifier="rounded bordered"
          [caption]="'shared.product.email-me-button' | translate"
          [disabled]="backInStock.isAsking(tile.record())"
          [pageName]="tile.pageName()"
          (kavClick)="ask($event)"
        />
      }
    }
  `,
})
export class ProductEmailMe {
  protected readonly tile = inject(Tile);
  protected readonly backInStock = inject(BackInStock);

  protected ask(event: Event): void {
    // Keeps the click from handlers on the elements around the button.
    event.stopPropagation();
    this.backInStock.ask(this.tile.record());
  }
}
