import { inject, Service } from '@angular/core';
import { createSelector, Store } from '@ngrx/store';
import { type Order, OrderStatus } from '#app/api/orders/types';
import type { AppSettings, StoreSettings } from '#app/api/settings/types';
import { onOwnClock } from '#app/core/dates/server-clock';
import { FeaturesService } from '#app/core/features/features-service';
import { selectSettingsData, selectStoreSettings } from '#app/core/settings/selectors';
import { isOver } from './order-rules';

interface Moment {
  /** The window that the order names. Whoever shows it keeps the time. */
  isTimeUp: boolean;
  /** This browser has seen the order paid, and the server has yet to hear of it. */
  isPaymentAwaited: boolean;
}

export interface CancellationRules extends Moment {
  features: Pick<FeaturesService, 'CancelOrder' | 'StoreIsRequiredForOutlet'>;
  appSettings: Partial<AppSettings>;
  settings: StoreSettings;
}

/** Some distributors take an order back until they confirm it, the others for a time that each order names. */
const unconfirmed: readonly OrderStatus[] = [OrderStatus.Received, OrderStatus.SentToDistributor];
/** Some also let go of an order that waits for its approval, however old it is. */
const waiting: readonly string[] = ['Pending approval', 'Pending'];

const isInTime = ({ status }: Order, settings: StoreSettings, isTimeUp: boolean): boolean =>
  settings.cancelOrderByCustomerWhenOrderStatusIsSentToDistributor ? unconfirmed.includes(status) : !isTimeUp;

export function isCancellable(order: Order, rules: CancellationRules): boolean {
  const { appSettings, features, isPaymentAwaited, isTimeUp, settings } = rules;
  const isWaiting =
    Boolean(appSettings.allowCancellationOnOrderDetails) &&
    !features.StoreIsRequiredForOutlet &&
    waiting.includes(order.status);
  const isPaid = order.isPaymentPaid || isPaymentAwaited;
  return (
    features.CancelOrder &&
    (isInTime(order, settings, isTimeUp) || isWaiting) &&
    !isPaid &&
    !order.isOfflineOrder &&
    !isOver(order)
  );
}

const selectRules = createSelector(selectSettingsData, selectStoreSettings, (appSettings, settings = {}) => ({
  appSettings,
  settings,
}));

/** Whether the customer may cancel an order. Every screen asks here. */
@Service()
export class CancellationRights {
  private readonly features = inject(FeaturesService);
  private readonly rules = inject(Store).selectSignal(selectRules);

  includes(order: Order, moment: Moment): boolean {
    return isCancellable(order, { ...this.rules(), ...moment, features: this.features });
  }

  /** When the order is read, and as far as its time goes. */
  isOpen(order: Order): boolean {
    return isInTime(order, this.rules().settings, !(Date.now() < onOwnClock(order.cancelEndDate)));
  }
}
