import { inject, Service } from '@angular/core';
import { selectCartRemarks, selectDepotLines, selectLinesToOrder } from '#app/cart/index';
import { selectAuthUser } from '#app/core/auth-state/selectors';
import { writeDay } from '#app/core/dates/date-reading';
import { MobileService } from '#app/core/device/mobile-service';
import { FeaturesService } from '#app/core/features/features-service';
import { selectStoreSettings } from '#app/core/settings/selectors';
import { StoreService } from '#app/core/store/store-service';
import { selectDepotId } from '#app/depots/index';

/** Writes the basket into a text message that the brewer's computer reads. */
@Service()
export class OfflineOrderMessageBuilder {
  private readonly features = inject(FeaturesService);
  private readonly mobileService = inject(MobileService);
  private readonly storeService = inject(StoreService);

  canBuildOfflineOrderMessage(): boolean {
    const hasDepot = this.features.StoreIsRequiredForOutlet || this.storeService.getSelector(selectDepotId);
    return Boolean(hasDepot && this.storeService.getSelector(selectCartRemarks).preferredDeliveryDate);
  }

  /** Empty where the distributor takes no messages, or a second depot delivers a part: a message names only one. */
  buildOfflineOrderMessage(): string {
    const settings = this.storeService.getSelector(selectStoreSettings);
    const number = settings?.offlineOrderSmsPhoneNumber;
    const ordered = this.storeService.getSelector(selectLinesToOrder).filter(({ isGift }) => !isGift);
    const ofDepot = this.storeService.getSelector(selectDepotLines);
    if (!number || ordered.some((line) => !ofDepot.includes(line))) return '';
    const prefix = settings.offlineOrderMessagePrefix;
    const depot = this.features.StoreIsRequiredForOutlet
      ? ''
      : `FFC:${this.storeService.getSelector(selectDepotId)};`;
    const day = writeDay(
      this.storeService.getSelector(selectCartRemarks).preferredDeliveryDate,
      'yyyy-MM-dd',
    );
    const lines = ordered.map(({ quantity, sku }) => `${sku}:${quantity}`);
    const userId = this.storeService.getSelector(selectAuthUser)?.id;
    const message = `USR:${userId};${depot}PDD:${day};${lines.join(';')}`;
    return this.buildSmsLink(number, prefix ? `${prefix} ${message}` : message);
  }

  buildSmsLink(number: string, message: string): string {
    const text = encodeURIComponent(message);
    return this.mobileService.getMobileOperatingSystem() === 'iOS'
      ? `sms://${number}/&body=${text}`
      : `sms:${number}?body=${text}`;
  }
}
