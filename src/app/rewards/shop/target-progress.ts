/*
 * Shows the saving target with its progress from the balance towards the price, and the button to
 * give it up. Product and balance come from the parent; with null a text takes the place of the
 * progress, and the button is still there. The input does not take undefined, which `SavingTarget`
 * uses for a target that is not settled, so the parent has to hold this component back until it
 * is.
 */
import { Component, inject, input } from '@angular/core';
import { Store } from '@ngrx/store';
import { TranslatePipe } from '@ngx-translate/core';
import type { RewardProduct } from '#app/api/loyalty/types';
import { selectLoyaltyCurrencyFormat } from '#app/core/settings/selectors';
import { ProductImage } from '#app/products/index';
import { ButtonComponent } from '#app/ui/button/button';
import { MarkedText } from '#app/ui/marked-text/marked-text';
import { ThumbPipe } from '#app/ui/pipes/asset-paths';
import { CurrencyFormatPipe } from '#app/ui/pipes/currency-format';
import { GridProductNameFormatPipe } from '#app/ui/pipes/texts';
import { Progress } from '#app/ui/progress/progress';
import { pointsPrice } from './points-price';
import { SavingTarget } from './saving-target';

/** How far the outlet is from what it saves for. */
@Component({
  selector: 'kav-target-progress',
  imports: [
    ButtonComponent,
    CurrencyFormatPipe,
    GridProductNameFormatPipe,
    MarkedText,
    ProductImage,
    Progress,
    ThumbPipe,
    TranslatePipe,
  ],
  template: `
    @if (product(); as product) {
      @let picture = product.images?.length ? (product.images![0] | thumb: '200x200') : undefined;
      @let price = priceOf(product);
      <kav-product-image [imgURL]="picture" [isImport]="!!product.isForeign" [srcSet]="picture" />
      <div>
        <h2 class="target__name">{{ product.name | gridProductNameFormat }}</h2>
        <kav-progress
          [from]="balance() | currencyFormat: format()"
          [label]="product.name"
          [target]="price"
          [to]="price | currencyFormat: format()"
          [value]="balance()"
        >
          @if (price > balance()) {
            <kav-marked-text
              text="rewards.reward-shop.to-activate"
              [values]="{ points: price - balance() | currencyFormat: format() }"
            />
          } @else {
            <b>{{ 'rewards.reward-shop.points-reach-message' | translate }}</b>
          }
        </kav-progress>
      </div>
    } @else {
      <p class="target__elsewhere">{{ 'rewards.reward-shop.target-elsewhere' | translate }}</p>
    }
    <kav-button
      buttonType="button"
      modifier="rounded bordered"
      pageName="Rewards shop"
      [caption]="'shared.product.unsubscribe' | translate"
      [disabled]="savingTarget.isChanging()"
      (kavClick)="savingTarget.giveUp()"
    />
  `,
  styleUrl: './target-progress.css',
})
export class TargetProgress {
  /**
   * Has to be the instance that the page provides, as the button acts on the target held there.
   * Its `isChanging` disables the button until the change is done.
   */
  protected readonly savingTarget = inject(SavingTarget);
  protected readonly format = inject(Store).selectSignal(selectLoyaltyCurrencyFormat);

  /** None where this shop doesn't offer it. */
  readonly product = input.required<RewardProduct | null>();
  /**
   * With a price of 100 and a balance of 60 the template names 40 points as missing, since the
   * pipe formats the whole difference. At a balance of 100 the price is no longer above it, and
   * the message that the points are reached appears.
   */
  readonly balance = input.required<number>();

  /**
   * A template can call only what its class holds, so the imported function is made a member.
   */
  protected readonly priceOf = pointsPrice;
}
