import { computed, inject, Service } from '@angular/core';
import { createSelector, Store } from '@ngrx/store';
import { isBetaTester } from '#app/core/auth-state/is-beta-tester';
import { selectAuthUser, selectOutletChannel } from '#app/core/auth-state/selectors';
import { ConfigurationService } from '#app/core/config/configuration-service';
import { FeaturesService } from '#app/core/features/features-service';
import { selectBetaTesting, selectStoreSettings } from '#app/core/settings/selectors';
import { isPaidWhileOrdering } from '../payment-methods';
import type { PaymentOption } from './payment-options';

const selectIsBetaTester = createSelector(
  selectAuthUser,
  selectBetaTesting,
  (user, betaTesting) => user !== null && isBetaTester(user, betaTesting?.userGroup),
);

/** The methods that the distributor offers by itself. */
@Service()
export class StoreMethods {
  private readonly features = inject(FeaturesService);
  private readonly isEgypt = inject(ConfigurationService).getCurrentConfiguration() === 'EG';
  private readonly store = inject(Store);
  private readonly isBetaTester = this.store.selectSignal(selectIsBetaTester);
  private readonly channel = this.store.selectSignal(selectOutletChannel);
  private readonly settings = this.store.selectSignal(selectStoreSettings);

  /** Some outlets pay after the order only. */
  private readonly methods = computed(() => {
    const { paymentMethods = [], restrictOrderPaymentsByChannel = [] } = this.settings() ?? {};
    const isRestricted =
      this.isEgypt &&
      this.features.RestrictOrderPaymentsbyChannel &&
      restrictOrderPaymentsByChannel.includes(this.channel() ?? '');
    return isRestricted ? paymentMethods.filter((method) => !isPaidWhileOrdering(method)) : paymentMethods;
  });

  readonly options = computed(() =>
    this.methods().map((method) => this.bar({ method, title: method.name, text: method.description })),
  );

  /** Testers try out orders that nobody pays for. */
  bar(option: PaymentOption): PaymentOption {
    return this.isBetaTester() && isPaidWhileOrdering(option.method)
      ? { ...option, obstacle: 'cart.payment-method.payment-disabled' }
      : option;
  }
}
