import { Location } from '@angular/common';
import { inject, Service } from '@angular/core';
import { Router } from '@angular/router';
import type {
  OffInvoiceProgram,
  OffInvoicePromotion,
  OffInvoicePromotionDetails,
} from '#app/api/marketing/off-invoice';
import { StorageKey } from '#app/core/config/storage-key';
import type { TrackingStatus } from '../performance-service';

const pages = '/performance/promotion-tracking';

interface Tracked<Entry> {
  promotion: Entry;
  /** Of the list that it was opened from. */
  status: TrackingStatus;
}

export type TrackedProgram = Tracked<OffInvoiceProgram>;
export type TrackedPromotion = Tracked<OffInvoicePromotion> & {
  promotionDetails: OffInvoicePromotionDetails;
};

/** Those that were opened in this tab, the latest first. */
const openedHere = <Offer>(key: StorageKey): Offer[] =>
  JSON.parse(sessionStorage.getItem(key) ?? '[]') as Offer[];

/** Keeps the programs and promotions that were opened, so that their pages outlive a reload and the way back. */
@Service()
export class TrackedOffers {
  private readonly location = inject(Location);
  private readonly router = inject(Router);

  openProgram(program: TrackedProgram): void {
    this.open('program-details', StorageKey.promotionDetails, program);
  }

  openPromotion(promotion: TrackedPromotion): void {
    this.open('program-details/promotion-mechanics', StorageKey.promotionMechanics, promotion);
  }

  /** Null where none was opened; then the list of programs opens. */
  program(): TrackedProgram | null {
    return this.find(StorageKey.promotionDetails);
  }

  promotion(): TrackedPromotion | null {
    return this.find(StorageKey.promotionMechanics);
  }

  private open(page: string, key: StorageKey, offer: TrackedProgram | TrackedPromotion): void {
    const { id } = offer.promotion;
    const others = openedHere<typeof offer>(key).filter(({ promotion }) => promotion.id !== id);
    sessionStorage.setItem(key, JSON.stringify([offer, ...others]));
    void this.router.navigateByUrl(`${pages}/${page}`, { state: { [key]: id } });
  }

  private find<Offer extends TrackedProgram | TrackedPromotion>(key: StorageKey): Offer | null {
    const offers = openedHere<Offer>(key);
    const { [key]: id } = (this.location.getState() ?? {}) as Partial<Record<StorageKey, string>>;
    const found = offers.find(({ promotion }) => promotion.id === id) ?? offers[0];
    if (!found) void this.router.navigateByUrl(pages, { replaceUrl: true });
    return found ?? null;
  }
}
