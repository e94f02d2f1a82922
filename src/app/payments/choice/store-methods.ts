/*
 * Works out which methods a customer outside the pilot can use, from the settings of those who
 * deliver the order. SupplierSettings feeds methods, which keeps what they share and applies the
 * channel's restriction, and options adds texts and obstacles. PaymentChoice also sends the
 * pilot's options through bar, so testers are held back in both cases.
 */
import { computed, inject, Service } from '@angular/core';
import { createSelector, Store } from '@ngrx/store';
import { isPaidWhileOrdering } from '#app/cart/index';
import { isBetaTester } from '#app/core/auth-state/is-beta-tester';
import { selectAuthUser, selectOutletChannel } from '#app/core/auth-state/selectors';
import { injectCountryRules } from '#app/core/country/inject-country-rules';
import { FeaturesService } from '#app/core/features/features-service';
import { selectBetaTesting } from '#app/core/settings/selectors';
import type { PaymentOption } from './payment-options';
import { SupplierSettings } from './supplier-settings';

const selectIsBetaTester = createSelector(
  selectAuthUser,
  selectBetaTesting,
  (user, betaTesting) => user !== null && isBetaTester(user, betaTesting?.userGroup),
);

/** The methods that the distributor offers by itself, or that all have in common who get a part of the order. */
@Service()
export class StoreMethods {
  private readonly features = inject(FeaturesService);
  private readonly restrictsByChannel = injectCountryRules().restrictsPaymentsByChannel;
  private readonly store = inject(Store);
  private readonly isBetaTester = this.store.selectSignal(selectIsBetaTester);
  private readonly channel = this.store.selectSignal(selectOutletChannel);
  private readonly settings = inject(SupplierSettings).all;

  /** Some outlets pay after the order only. */
  private readonly methods = computed(() => {
    // Settings not yet known count as none, so the options are empty until they arrive.
    const settings = this.settings() ?? [];
    const [first, ...others] = settings;
    // If the first takes '02' and 'ONLINE' and the second '02', then '02' is left. A single
    // supplier keeps its whole list, and one without a list leaves nothing in common. Names and
    // descriptions are those of the first.
    const common = (first?.paymentMethods ?? []).filter(({ code }) =>
      others.every(({ paymentMethods = [] }) => paymentMethods.some((method) => method.code === code)),
    );
    // One supplier that restricts the channel is enough to restrict the whole order.
    const isRestricted =
      this.restrictsByChannel &&
      this.features.RestrictOrderPaymentsbyChannel &&
      settings.some(({ restrictOrderPaymentsByChannel = [] }) =>
        restrictOrderPaymentsByChannel.includes(this.channel() ?? ''),
      );
    return isRestricted ? common.filter((method) => !isPaidWhileOrdering(method)) : common;
  });

  readonly options = computed(() =>
    this.methods().map((method) => this.bar({ method, title: method.name, text: method.description })),
  );

  /** Testers try out orders that nobody pays for. */
  bar(option: PaymentOption): PaymentOption {
    // The option stays in the list with its reason, and findMethod refuses it. An obstacle that it
    // had before is replaced.
    return this.isBetaTester() && isPaidWhileOrdering(option.method)
      ? { ...option, obstacle: 'cart.payment-method.payment-disabled' }
      : option;
  }
}
