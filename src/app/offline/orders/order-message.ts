/*
 * Turns the lines to order, the depot, the chosen day and the user into a link that opens a text
 * message. canBuildOfflineOrderMessage() has to be asked first, because the building itself checks
 * neither depot nor day. An empty result means that there is no link to offer.
 */
import { inject, Service } from '@angular/core';
import { Store } from '@ngrx/store';
import { selectCartRemarks, selectDepotLines, selectLinesToOrder } from '#app/cart/index';
import { selectAuthUser } from '#app/core/auth-state/selectors';
import { writeDay } from '#app/core/dates/date-reading';
import { MobileService } from '#app/core/device/mobile-service';
import { FeaturesService } from '#app/core/features/features-service';
import { selectStoreSettings } from '#app/core/settings/selectors';
import { selectDepotId } from '#app/depots/index';

/** Writes the cart into a text message that the brewer's computer reads. */
@Service()
export class OfflineOrderMessageBuilder {
  private readonly features = inject(FeaturesService);
  private readonly mobileService = inject(MobileService);
  private readonly store = inject(Store);
  private readonly depotId = this.store.selectSignal(selectDepotId);
  private readonly remarks = this.store.selectSignal(selectCartRemarks);
  private readonly settings = this.store.selectSignal(selectStoreSettings);
  private readonly linesToOrder = this.store.selectSignal(selectLinesToOrder);
  private readonly depotLines = this.store.selectSignal(selectDepotLines);
  private readonly user = this.store.selectSignal(selectAuthUser);

  canBuildOfflineOrderMessage(): boolean {
    // A depot is needed only where the message names one; with this feature the FFC field is left
    // out.
    const hasDepot = this.features.StoreIsRequiredForOutlet || this.depotId();
    return Boolean(hasDepot && this.remarks().preferredDeliveryDate);
  }

  /** Empty where the distributor takes no messages, or a second depot delivers a part: a message names only one. */
  buildOfflineOrderMessage(): string {
    const settings = this.settings();
    const number = settings?.offlineOrderSmsPhoneNumber;
    // Gifts go before the depot check, so a gift from another depot does not stop the order.
    const ordered = this.linesToOrder().filter(({ isGift }) => !isGift);
    const ofDepot = this.depotLines();
    // includes() compares by identity: both selectors must hand out the same line objects, or a
    // copy would count as another depot's line.
    if (!number || ordered.some((line) => !ofDepot.includes(line))) return '';
    const prefix = settings.offlineOrderMessagePrefix;
    const depot = this.features.StoreIsRequiredForOutlet ? '' : `FFC:${this.depotId()};`;
    const day = writeDay(this.remarks().preferredDeliveryDate, 'yyyy-MM-dd');
    const lines = ordered.map(({ quantity, sku }) => `${sku}:${quantity}`);
    const userId = this.user()?.id;
    // User 42 with depot 7 and the prefix ORD gets 'ORD USR:42;FFC:7;PDD:2024-05-03;A1:2;B7:1.5'.
    const message = `USR:${userId};${depot}PDD:${day};${lines.join(';')}`;
    return this.buildSmsLink(number, prefix ? `${prefix} ${message}` : message);
  }

  buildSmsLink(number: string, message: string): string {
    // Left bare, a '&' or '#' in the message could cut the body short.
    const text = encodeURIComponent(message);
    return this.mobileService.getMobileOperatingSystem() === 'iOS'
      ? `sms://${number}/&body=${text}`
      : `sms:${number}?body=${text}`;
  }
}
