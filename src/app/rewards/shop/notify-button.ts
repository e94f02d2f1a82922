/*
 * Offers to send word about one reward and leaves the asking to BackInStock. The button is
 * disabled while that service reports the product as asked for or being asked for, which keeps a
 * second click from asking again; the component holds no state of its own.
 */
import { Component, inject, input } from '@angular/core';
import { TranslatePipe } from '@ngx-translate/core';
import type { RewardProduct } from '#app/api/loyalty/types';
import { BackInStock } from '#app/products/index';
import { ButtonComponent } from '#app/ui/button/button';

/** For a reward that is out of stock. */
@Component({
  selector: 'kav-notify-button',
  imports: [ButtonComponent, TranslatePipe],
  template: `
    <kav-button
      buttonType="button"
      modifier="rounded bordered"
      pageName="Rewards shop"
      [caption]="'shared.product.email-me-button' | translate"
      [disabled]="backInStock.isAsked(product()) || backInStock.isAsking(product())"
      (kavClick)="backInStock.askAtOnce(product())"
    />
  `,
  styles: `
    :host,
    kav-button {
      display: grid;
    }
  `,
})
export class NotifyButton {
  protected readonly backInStock = inject(BackInStock);

  readonly product = input.required<RewardProduct>();
}
