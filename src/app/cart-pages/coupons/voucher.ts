/*
 * Derives from one coupon what its card shows: the icon, the date pattern and whether it is used
 * already. Applying the coupon is left to the parent that listens to the output.
 */
import { Component, computed, input, output } from '@angular/core';
import { TranslatePipe } from '@ngx-translate/core';
import type { Coupon } from '#app/api/marketing/types';
import { writeDay } from '#app/core/dates/date-reading';
import { countryDatePattern } from '#app/core/settings/date-pattern';
import { ButtonComponent } from '#app/ui/button/button';
import { Icon } from '#app/ui/icon/icon';

const priceOff = ['Price off absolute', 'Price off relative'];

/** One coupon as a card, with a button that uses it. */
@Component({
  selector: 'kav-voucher',
  imports: [ButtonComponent, Icon, TranslatePipe],
  templateUrl: './voucher.html',
  styleUrl: './voucher.css',
})
export class Voucher {
  readonly voucherItem = input<Coupon>();
  readonly isRedeemed = input(false);
  readonly onClickUse = output<Coupon>();

  protected readonly writeDay = writeDay;
  protected readonly datePattern = countryDatePattern();
  /**
   * Without a coupon or a type the lookup is for '', which is not in the list, so the card gets
   * 'icons_promo'.
   */
  protected readonly icon = computed(() =>
    priceOff.includes(this.voucherItem()?.promotionType ?? '') ? 'voucher-cash' : 'icons_promo',
  );
  /**
   * Either sign is enough: what the parent knows of the cart, or the flag on the coupon itself.
   */
  protected readonly isUsed = computed(() => this.isRedeemed() || this.voucherItem()?.appliedSuccessfully);
}
