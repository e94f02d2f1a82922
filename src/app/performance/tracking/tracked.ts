import { Location } from '@angular/common';
import { inject, Service } from '@angular/core';
import { Router } from '@angular/router';
import type {
  OffInvoiceProgram,
  OffInvoicePromotion,
  OffInvoicePromotionDetails,
} from '#app/api/marketing/off-invoice';
import { StorageKey } from '#app/core/config/storage-key';
import { readList } from '#app/core/storage/storage-service';
import type { TrackingStatus } from '../performance-service';

const pages = '/performance/promotion-tracking';

interface Tracked<Entry> {
  promotion: Entry;
  /** Of the list that it was opened from. */
  status: TrackingStatus;
}

type TrackedProgram = Tracked<OffInvoiceProgram>;
type TrackedPromotion = Tracked<OffInvoicePromotion> & {
  promotionDetails: OffInvoicePromotionDetails;
};

type Opened = Tracked<{ id: string }>;

/** Those that were opened in this tab, the latest first. */
const openedHere = <Offer>(key: StorageKey): Offer[] => readList(key, sessionStorage);

const joined = (latest: Opened, key: StorageKey): string =>
  JSON.stringify([
    latest,
    ...openedHere<Opened>(key).filter(({ promotion }) => promotion.id !== latest.promotion.id),
  ]);

/** Keeps the programs and promotions that were opened, so that their pages outlive a reload and the way back. */
@Service()
export class TrackedOffers {
  private readonly location = inject(Location);
  private readonly router = inject(Router);

  openProgram(program: TrackedProgram): void {
    sessionStorage.setItem(StorageKey.promotionDetails, joined(program, StorageKey.promotionDetails));
    this.open('program-details', program);
  }

  openPromotion(promotion: TrackedPromotion): void {
    sessionStorage.setItem(StorageKey.promotionMechanics, joined(promotion, StorageKey.promotionMechanics));
    this.open('program-details/promotion-mechanics', promotion);
  }

  /** Null where none was opened; then the list of programs opens. */
  program(): TrackedProgram | null {
    return this.find(StorageKey.promotionDetails);
  }

  promotion(): TrackedPromotion | null {
    return this.find(StorageKey.promotionMechanics);
  }

  private open(page: string, { promotion }: Opened): void {
    void this.router.navigateByUrl(`${pages}/${page}`, { state: { tracked: promotion.id } });
  }

  private find<Offer extends Opened>(key: StorageKey): Offer | null {
    const { tracked } = (this.location.getState() ?? {}) as { tracked?: string };
    const offers = openedHere<Offer>(key);
    const found = offers.find(({ promotion }) => promotion.id === tracked) ?? offers[0];
    if (!found) void this.router.navigateByUrl(pages, { replaceUrl: true });
    return found ?? null;
  }
}
