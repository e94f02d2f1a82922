import { Component, computed, inject, input, output, signal } from '@angular/core';
import { Store } from '@ngrx/store';
import { TranslatePipe } from '@ngx-translate/core';
import type { FulfillmentCenter } from '#app/api/fulfillment-centers/types';
import { FeaturesService } from '#app/core/features/features-service';
import { TranslateFallbackPipe } from '#app/core/language/translate-fallback';
import { selectCurrencyFormat, selectSettingsData } from '#app/core/settings/selectors';
import { depotName } from '#app/depots/index';
import { trackingData } from '#app/ui/bem';
import { Icon } from '#app/ui/icon/icon';
import { writeQuantity } from '#app/ui/pipes/quantity-format';
import { RadioComponent } from '#app/ui/radio/radio';

@Component({
  selector: 'kav-warehouse-entry',
  imports: [Icon, RadioComponent, TranslateFallbackPipe, TranslatePipe],
  templateUrl: './depot-entry.html',
  styleUrl: './depot-entry.css',
})
export class DepotEntry {
  private readonly hasRatings = inject(FeaturesService).EnableRating;
  private readonly settings = inject(Store).selectSignal(selectSettingsData);
  private readonly currencyFormat = inject(Store).selectSignal(selectCurrencyFormat);

  readonly depot = input.required<FulfillmentCenter>();
  readonly isSelected = input(false);
  readonly isLastUsed = input(false);
  readonly choose = output();

  protected readonly nameOf = depotName();
  protected readonly isOpen = signal(false);
  protected readonly tracking = computed(() =>
    trackingData('checkbox_click', this.depot().name, 'Warehouses'),
  );
  protected readonly rating = computed(() => {
    const value = this.depot().averageRating ?? 0;
    if (!this.hasRatings || value <= 0) return null;
    const text = writeQuantity(value, this.currencyFormat());
    return { text, level: value > 4 ? 'good' : value > 2 ? 'fair' : 'poor' };
  });
  /** Nothing in countries where the server keeps it to itself. */
  protected readonly payment = computed(() => {
    if (this.settings().hidePaymentMethodWhileChoosingDistributor) return null;
    return this.depot().isOnlinePaymentAvailable
      ? 'account.distr-selection.cash-online-payment'
      : 'account.distr-selection.cash-payment';
  });
}
