import { Component, computed, inject, input, output } from '@angular/core';
import { Store } from '@ngrx/store';
import { TranslatePipe } from '@ngx-translate/core';
import type { Coupon } from '#app/api/marketing/types';
import { ConfigurationService } from '#app/core/config/configuration-service';
import { DateFormatParserService } from '#app/core/dates/date-format-parser-service';
import { writeDay } from '#app/core/dates/date-reading';
import { selectSettingsData } from '#app/core/settings/selectors';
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

  private readonly configuration = inject(ConfigurationService).getCurrentConfiguration();
  private readonly dateFormats = inject(DateFormatParserService);
  private readonly dateFormat = inject(Store).selectSignal(selectSettingsData)().dateFormat;

  protected readonly writeDay = writeDay;
  protected readonly icon = computed(() =>
    priceOff.includes(this.voucherItem()?.promotionType ?? '') ? 'voucher-cash' : 'icons_promo',
  );
  protected readonly isUsed = computed(() => this.isRedeemed() || this.voucherItem()?.appliedSuccessfully);
  protected readonly datePattern = computed(() =>
    this.configuration === 'HU' ? 'dd/MM/yy' : this.dateFormats.parseDateFormatForDatePipe(this.dateFormat),
  );
}
