import { computed, inject, Service } from '@angular/core';
import { Store } from '@ngrx/store';
import type { PaymentMethod } from '#app/api/settings/types';
import {
  cartSetPaymentMethod,
  selectCart,
  selectCartSelectedPaymentMethod,
  selectLinesToOrder,
} from '#app/cart/index';
import { OutletNames } from '#app/core/auth-state/outlet-names';
import { selectAuthUser } from '#app/core/auth-state/selectors';
import { injectCountryRules } from '#app/core/country/inject-country-rules';
import { FeaturesService } from '#app/core/features/features-service';
import { injectTexts } from '#app/core/language/texts';
import { routerUrlSelector } from '#app/core/router-state/router-state';
import { ownedSignal } from '#app/core/session/owned';
import { selectStoreSettings } from '#app/core/settings/selectors';
import { injectPackageCounts } from '#app/products/index';
import { ModalId } from '#app/ui/modals/modal-id';
import { ModalService } from '#app/ui/modals/modal-service';
import { SavedCards } from '../cards/saved-cards';
import { cardMethod, isCard, lastUsedMethod, PaymentCode, rememberMethod } from '../payment-methods';
import { findMethod } from './payment-options';
import { PilotMethods } from './pilot-methods';
import { StoreMethods } from './store-methods';
import { SupplierSettings } from './supplier-settings';

/** How the next order is going to be paid, where the distributor leaves that to the customer. */
@Service()
export class PaymentChoice {
  private readonly asksForNoMethod = injectCountryRules().asksForNoMethod;
  private readonly features = inject(FeaturesService);
  private readonly modalService = inject(ModalService);
  private readonly outletNames = inject(OutletNames);
  private readonly packages = injectPackageCounts();
  private readonly pilotMethods = inject(PilotMethods);
  private readonly savedCards = inject(SavedCards);
  private readonly store = inject(Store);
  private readonly storeMethods = inject(StoreMethods);
  private readonly ofSuppliers = inject(SupplierSettings).all;
  private readonly textOf = injectTexts();
  private readonly cart = this.store.selectSignal(selectCart);
  private readonly lines = this.store.selectSignal(selectLinesToOrder);
  private readonly selected = this.store.selectSignal(selectCartSelectedPaymentMethod);
  private readonly settings = this.store.selectSignal(selectStoreSettings);
  private readonly user = this.store.selectSignal(selectAuthUser);

  /** The customer has tried to order without a method. */
  readonly isMissing = ownedSignal(routerUrlSelector, () => false);
  readonly isPilot = computed(() => Boolean(this.user()?.isPopPilotUser));
  readonly options = computed(() =>
    this.isPilot()
      ? this.pilotMethods.options().map((option) => this.storeMethods.bar(option))
      : this.storeMethods.options(),
  );
  /** The checkout asks for a method. */
  readonly isOffered = computed(() => {
    if (this.isPilot()) return this.settings()?.paymentMethods?.length !== 0;
    const settings = this.ofSuppliers();
    // Nobody orders before it is known how he may pay.
    if (!settings) return true;
    const isSwitchedOn = settings.some(({ paymentMethodSelectionEnabled }) => paymentMethodSelectionEnabled);
    const isAsked = isSwitchedOn && !this.asksForNoMethod;
    return isAsked && (this.options().length > 0 || this.haveNothingInCommon());
  });
  /** Those who get a part of the order are paid in different ways. */
  readonly haveNothingInCommon = computed(
    () => (this.ofSuppliers() ?? []).length > 1 && !this.options().length,
  );
  /** A method that this distributor doesn't offer may be left from another. */
  readonly chosen = computed(() => findMethod(this.options(), this.selected()));

  /** Customers read it below the glass while the order is placed, where something else awaits them afterwards. */
  readonly waitingText = computed(() => {
    const { code, name } = this.chosen() ?? {};
    if (code === PaymentCode.Gateway) return this.textOf('payments.placing-for-gateway', { method: name });
    if (code !== PaymentCode.Cash) return 'shared.loader.create-order';
    const products = this.lines().map(({ name: label, packageType, quantity, unitCurrent }) =>
      this.textOf('ui.labelled', {
        label,
        value: this.packages(quantity, unitCurrent?.packageType ?? packageType),
      }),
    );
    const { outletId, outletName } = this.cart();
    const outlet = this.outletNames.nameOf(outletId, outletName);
    return [this.textOf('payments.placing-for-cash', { outlet }), ...products].join('\n');
  });

  choose(method: PaymentMethod): void {
    this.isMissing.set(false);
    this.store.dispatch(cartSetPaymentMethod(method));
    rememberMethod(method);
  }

  /** A card that was entered just now, else what the customer used the last time. */
  propose(): void {
    if (this.chosen()) return;
    const method = findMethod(this.options(), this.savedCards.hasNewCard() ? cardMethod : lastUsedMethod());
    if (method && (!isCard(method) || this.savedCards.current())) this.choose(method);
  }

  /** To be asked before each order. False: a method is missing, or the customer would rather not. */
  async confirm(isNeeded = this.isOffered()): Promise<boolean> {
    if (!isNeeded) return true;
    const method = this.chosen();
    const isReady = method !== null && (!isCard(method) || this.savedCards.keepCurrent());
    this.isMissing.set(!isReady);
    if (!isReady) return false;
    if (method.code !== PaymentCode.Credit || !this.features.ShowCreditValidationWhenCheckout) return true;
    return (await this.modalService.ask(ModalId.paymentConfirmation))?.isAgreed ?? false;
  }
}
