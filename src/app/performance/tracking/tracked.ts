import { inject, Service } from '@angular/core';
import { Router } from '@angular/router';
import type {
  OffInvoiceProgram,
  OffInvoicePromotion,
  OffInvoicePromotionDetails,
} from '#app/api/marketing/off-invoice';
import { StorageKey } from '#app/core/config/storage-key';
import { readJson } from '#app/core/storage/storage-service';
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

function readStored<Offer>(key: StorageKey): Offer | null {
  try {
    return readJson<Offer>(key);
  } catch {
    return null;
  }
}

/** Keeps the program and the promotion that were opened last, so that their pages outlive a reload. */
@Service()
export class TrackedOffers {
  private readonly router = inject(Router);

  openProgram(program: TrackedProgram): void {
    localStorage.setItem(StorageKey.promotionDetails, JSON.stringify(program));
    void this.router.navigateByUrl(`${pages}/program-details`);
  }

  openPromotion(promotion: TrackedPromotion): void {
    localStorage.setItem(StorageKey.promotionMechanics, JSON.stringify(promotion));
    void this.router.navigateByUrl(`${pages}/program-details/promotion-mechanics`);
  }

  /** Null where none can be read in this browser; then the list of programs opens. */
  program(): TrackedProgram | null {
    return this.orPrograms(readStored<TrackedProgram>(StorageKey.promotionDetails));
  }

  promotion(): TrackedPromotion | null {
    const stored = readStored<TrackedPromotion>(StorageKey.promotionMechanics);
    return this.orPrograms(stored?.promotionDetails ? stored : null);
  }

  private orPrograms<Offer extends Tracked<unknown>>(offer: Offer | null): Offer | null {
    if (offer?.promotion) return offer;
    void this.router.navigateByUrl(pages, { replaceUrl: true });
    return null;
  }
}
