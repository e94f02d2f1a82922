import { computed, inject, linkedSignal, Service } from '@angular/core';
import { Store } from '@ngrx/store';
import type { CheckoutRemarks } from '#app/api/carts/types';
import { DeliveryMethod } from '#app/api/orders/types';
import {
  cartRemarksEdit,
  OrderSender,
  selectCartHasPickUp,
  selectCartPickUpOnly,
  selectCartRemarks,
} from '#app/cart/index';
import { selectAuthUser, selectContactOutlet } from '#app/core/auth-state/selectors';
import { injectCountryRules } from '#app/core/country/inject-country-rules';
import { FeaturesService } from '#app/core/features/features-service';
import { selectSettingsData } from '#app/core/settings/selectors';
import { selectLatestOrder } from '#app/order-history/index';
import { readBehindPrefix, readPhoneFormats } from '#app/ui/phone-number/phone-number';

/** Whatever the country: orders carry the receiver's number in this one form, from every build. */
export const phonePrefix = '+84';

/** The field has it in front; orders that come back, and what an older release has kept, in the number. */
const behindPrefix = (phone: string): string =>
  phone.startsWith(phonePrefix) ? phone.slice(phonePrefix.length) : phone;

/** The fields in which the customer writes. */
export const writtenFields = ['receiverPhoneNumber', 'purchaseOrderNumber', 'comment'] as const;
type WrittenField = (typeof writtenFields)[number];

export const invoiceTypes = ['tax', 'commercial'] as const;

/** What goes out with an order besides its lines. The store alone keeps it; all parts of the checkout show it from here. */
@Service()
export class OrderRemarks {
  private readonly features = inject(FeaturesService);
  private readonly rules = injectCountryRules();
  private readonly orderSender = inject(OrderSender);
  private readonly store = inject(Store);
  private readonly hasPickUp = this.store.selectSignal(selectCartHasPickUp);
  private readonly isPickUpOnly = this.store.selectSignal(selectCartPickUpOnly);
  private readonly latestOrder = this.store.selectSignal(selectLatestOrder);
  private readonly outlet = this.store.selectSignal(selectContactOutlet);
  private readonly settings = this.store.selectSignal(selectSettingsData);
  private readonly user = this.store.selectSignal(selectAuthUser);
  private readonly written = this.store.selectSignal(selectCartRemarks);

  private readonly knownPhone = computed(() => {
    const ofOutlet = this.rules.callsOutlet && this.outlet()?.addresses?.[0]?.phone;
    return ofOutlet || this.user()?.phones?.[0] || '';
  });
  readonly asksForInvoice = this.rules.asksForInvoiceType;
  /** Most customers want the same one as for their last order. */
  private readonly usualInvoice = computed(
    () => invoiceTypes.find((type) => type === this.latestOrder()[0]?.invoiceType) ?? 'commercial',
  );
  /** Where the customer has not said anything, it follows from who he is and how the order can reach him. */
  private readonly wanted = computed((): CheckoutRemarks => {
    const { invoiceType, receiverPhoneNumber, shipmentMethodCode, ...written } = this.written();
    const { EnableCustomerPickup, ShowReceiverPhoneNumberAtCheckOutPage } = this.features;
    return {
      ...written,
      ...(EnableCustomerPickup &&
        this.hasPickUp() && {
          shipmentMethodCode: this.isPickUpOnly() ? DeliveryMethod.CustomerPickUp : shipmentMethodCode,
        }),
      ...(this.asksForInvoice && { invoiceType: invoiceType || this.usualInvoice() }),
      ...(ShowReceiverPhoneNumberAtCheckOutPage && {
        receiverPhoneNumber: behindPrefix(receiverPhoneNumber ?? this.knownPhone()),
      }),
    };
  });

  /** As the page shows it, the phone number as it was typed. They end with the order, and the page a moment later. */
  readonly shown = linkedSignal<{ isOrdered: boolean; remarks: CheckoutRemarks }, CheckoutRemarks>({
    source: () => ({ isOrdered: this.orderSender.isPressed(), remarks: this.wanted() }),
    computation: ({ isOrdered, remarks }, before) =>
      isOrdered && before?.source.isOrdered ? before.value : remarks,
  }).asReadonly();

  private readonly phone = computed(() => {
    const formats = readPhoneFormats(this.settings().phoneNumberFormats);
    return readBehindPrefix(phonePrefix, this.wanted().receiverPhoneNumber ?? '', formats);
  });
  readonly isPhoneWrong = computed(
    () => Boolean(this.wanted().receiverPhoneNumber?.trim()) && this.phone() === null,
  );

  /** As the server takes it. */
  readonly toSend = computed((): CheckoutRemarks => {
    const { receiverPhoneNumber, ...remarks } = this.wanted();
    return receiverPhoneNumber === undefined
      ? remarks
      : { ...remarks, receiverPhoneNumber: this.phone() ?? '' };
  });

  write(field: WrittenField | 'invoiceType', value: string): void {
    this.store.dispatch(cartRemarksEdit({ field, value }));
  }
}
