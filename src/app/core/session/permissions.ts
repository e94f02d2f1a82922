import { computed, inject, Service, type Signal } from '@angular/core';
import { selectAuthUser } from '#app/core/auth-state/selectors';
import { FeaturesService } from '#app/core/features/features-service';
import { selectStoreSettings } from '#app/core/settings/selectors';
import { StoreService } from '#app/core/store/store-service';
import { isFieldSales, isOutletUser } from './sides';

/** What the signed-in user may do and see. While the server does not restrict customers, everybody may order. */
@Service()
export class Permissions {
  private readonly features = inject(FeaturesService);
  private readonly user = inject(StoreService).sharedSignal(selectAuthUser);
  private readonly storeSettings = inject(StoreService).sharedSignal(selectStoreSettings);

  /** Sending orders and paying them. */
  readonly mayOrder = this.unlessRestricted('kav-customers:order:create');
  private readonly mayKnowPrices = this.unlessRestricted('kav-customers:pricing:read');
  /** A store that does not say what its amounts count, crowns or hundredths of them, has none that anybody can read. */
  private readonly isMoneyReadable = computed(() => {
    const settings = this.storeSettings();
    return !settings || settings.currencyFormat !== undefined;
  });
  /** Prices, totals and other amounts. */
  readonly maySeePrices = computed(() => this.mayKnowPrices() && this.isMoneyReadable());
  /** Only customers are restricted: who works in a portal sees the money that passes through his hands. */
  readonly maySeeMoney = computed(() => {
    const user = this.user();
    const isOfPortal = user !== null && !isOutletUser(user.userType);
    return this.isMoneyReadable() && (this.mayKnowPrices() || isOfPortal);
  });
  readonly maySeeOpenInvoices = computed(() => {
    // First, so that each change of the user counts.
    const isGranted = this.isGranted('kav-open-item:access');
    return isGranted && this.features.EnableOpenInvoice && !isFieldSales(this.user()?.userType);
  });

  private unlessRestricted(name: string): Signal<boolean> {
    return computed(() => this.isGranted(name) || !this.features.CustomerPermissions);
  }

  private isGranted(name: string): boolean {
    return this.user()?.kavPermissions?.includes(name) ?? false;
  }
}
