import { Component, computed, inject, input } from '@angular/core';
import { createSelector, Store } from '@ngrx/store';
import { TranslatePipe } from '@ngx-translate/core';
import { DeliveryMethod } from '#app/api/orders/types';
import { selectCartItems, selectCartRemarks, selectCartShipmentAddresses } from '#app/cart/index';
import { selectContactOutlet } from '#app/core/auth-state/selectors';
import { ConfigurationService } from '#app/core/config/configuration-service';
import { DateFormatParserService } from '#app/core/dates/date-format-parser-service';
import { FeaturesService } from '#app/core/features/features-service';
import { selectStoreSettings, selectSupport } from '#app/core/settings/selectors';
import { openingHours } from '#app/depots/index';
import { Icon } from '#app/ui/icon/icon';
import { isMassOrder } from '../placing/obstacles';
import { DeliveryDay } from './delivery-day';

const selectDelivery = createSelector(
  selectCartItems,
  selectCartRemarks,
  selectCartShipmentAddresses,
  selectContactOutlet,
  selectStoreSettings,
  selectSupport,
  (lines, remarks, addresses, outlet, settings = {}, support) => ({
    lines,
    remarks,
    addresses,
    outlet,
    settings,
    support,
  }),
);

interface Fact {
  icon: string;
  title: string;
  lines: readonly (string | undefined)[];
}

/** When, where and from whom the order comes. */
@Component({
  selector: 'kav-delivery',
  imports: [Icon, TranslatePipe],
  template: `
    <dl class="delivery">
      @for (fact of facts(); track fact.title) {
        <kav-icon modifier="delivery__icon" [name]="fact.icon" />
        <div>
          <dt>{{ fact.title | translate }}</dt>
          @for (line of fact.lines; track $index) {
            <dd>{{ line }}</dd>
          }
        </div>
      }
    </dl>
  `,
  styleUrl: './delivery.css',
})
export class Delivery {
  private readonly dates = inject(DateFormatParserService);
  private readonly day = inject(DeliveryDay);
  private readonly features = inject(FeaturesService);
  private readonly isGreece = inject(ConfigurationService).getCurrentConfiguration() === 'GR';
  private readonly delivery = inject(Store).selectSignal(selectDelivery);

  readonly customerPickUpEnabled = input(false);

  protected readonly facts = computed<Fact[]>(() => {
    const { settings, outlet, support } = this.delivery();
    const message = settings.pagesInformationMessages?.deliveryDateMessage;
    const facts: (Fact | false | undefined | '')[] = [
      this.estimatedDay(),
      this.place(),
      !this.features.StoreIsRequiredForOutlet &&
        !this.isGreece && {
          icon: 'supplier',
          title: 'shared.delivery.warehouse-name',
          lines: this.distributors(),
        },
      settings.isTodayDelivery &&
        message && { icon: 'calendar', title: 'shared.delivery.today-delivery', lines: [message] },
      support.showSalesRepresentative && {
        icon: 'profile',
        title: 'shared.delivery.sales-representative-name',
        lines: [outlet?.ruvRepresentativeName, outlet?.ruvRepresentativePhoneNumber],
      },
    ];
    return facts
      .filter((fact) => Boolean(fact))
      .map((fact) => fact as Fact)
      .map((fact) => ({ ...fact, lines: fact.lines.filter(Boolean) }))
      .filter(({ lines }) => lines.length);
  });

  /** Orders from an uploaded file have a day each. */
  private estimatedDay(): Fact | false {
    const { settings, lines } = this.delivery();
    const isHidden = settings.hideEstimatedDeliveryDateOnCheckoutPage || settings.isTodayDelivery;
    if (!this.features.EstimatedDeliveryDate || isHidden || isMassOrder(lines)) return false;
    const date = this.day.estimated();
    return {
      icon: 'calendar',
      title: 'shared.delivery.estimated-date-title',
      lines: [this.day.isWeek() ? this.dates.weekFormat(date) : this.dates.dateFormat(date)],
    };
  }

  private place(): Fact {
    const { settings, outlet, addresses, remarks } = this.delivery();
    const hidesAddress = settings.hideAddressOnCheckoutPage;
    if (this.customerPickUpEnabled() && remarks?.shipmentMethodCode === DeliveryMethod.CustomerPickUp) {
      const { warehouseName, warehouseAddress } = addresses.pAddress;
      return {
        icon: 'address',
        title: 'cart.thank-you-page.pickup-location',
        lines: [
          warehouseName,
          ...(hidesAddress ? [] : [warehouseAddress]),
          ...openingHours(this.day.center()?.operatingHours),
        ],
      };
    }
    const [address] = outlet?.addresses ?? [];
    return {
      icon: 'address',
      title: 'shared.delivery.address-title',
      lines: [
        outlet?.name,
        ...(hidesAddress ? [] : [[address?.line1, address?.city].filter(Boolean).join(', ')]),
      ],
    };
  }

  private distributors(): (string | undefined)[] {
    if (!this.features.SplitOrdersBySuppliersWhenCheckout) return [this.day.center()?.name];
    const chosen = this.delivery().lines.filter(({ isSelected }) => isSelected);
    return [...new Set(chosen.map(({ supplierName }) => supplierName))];
  }
}
