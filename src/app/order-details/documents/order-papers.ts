/*
 * Lists the papers of an order and saves the chosen ones on the device. papersOf builds the list,
 * and save() later takes a selection from it together with the time at which it was listed. If
 * that is too long ago, the order is read again for fresh addresses before the files are fetched
 * one after another.
 */
import { inject, Service } from '@angular/core';
import { firstValueFrom, Observable } from 'rxjs';
import { KavApiDeliveriesService } from '#app/api/orders/client';
import type { Order } from '#app/api/orders/types';
import { AlertService } from '#app/core/messages/alert-service';
import { tellFailure } from '#app/core/messages/tell-failure';
import { OrderService, StoredFiles } from '#app/order-history/index';

/** A document that the server keeps for an order, or the list of what one delivery brought. */
export interface Paper {
  name: string;
  url?: string;
  /**
   * Decides the source in fetch(): with it the delivery is exported, without it the file is read
   * from url.
   */
  deliveryId?: string;
}

/** For so long the server finds its documents under the addresses that came with an order. */
const addressesHold = 300_000;

export function papersOf(
  { deliveries = [], orderRelatedDocuments = [] }: Order,
  listsDeliveries = false,
): Paper[] {
  const [delivery, ...others] = deliveries;
  const papers: Paper[] = orderRelatedDocuments.map(({ name, url }) => ({ name, url }));
  // The delivery list joins for exactly one delivery, and not if a document already has its name.
  // Delivery 17 adds 17.xlsx once.
  if (!listsDeliveries || !delivery || others.length) return papers;
  const name = `${delivery.number}.xlsx`;
  return papers.some((paper) => paper.name === name)
    ? papers
    : [...papers, { name, deliveryId: delivery.id }];
}

/** Saves the papers of an order on the device. */
@Service()
export class OrderPapers {
  private readonly alertService = inject(AlertService);
  private readonly kavApiDeliveriesService = inject(KavApiDeliveriesService);
  private readonly orderService = inject(OrderService);
  private readonly storedFiles = inject(StoredFiles);

  async save(order: Order, papers: readonly Paper[], listedAt: number): Promise<void> {
    // After 299,999 ms the given addresses are still used; from 300,000 ms on they are renewed.
    const current = Date.now() - listedAt < addressesHold ? papers : await this.renewed(order, papers);
    for (const paper of current) await this.storedFiles.save(paper.name, this.fetch(paper));
  }

  private async renewed({ number }: Order, papers: readonly Paper[]): Promise<readonly Paper[]> {
    const request = this.orderService.getOrder(number).pipe(tellFailure(this.alertService));
    const order = await firstValueFrom(request).catch(() => null);
    // The failure has gone through tellFailure by now, and an empty list makes save() end without
    // storing anything.
    if (!order) return [];
    const addresses = new Map(order.orderRelatedDocuments?.map(({ name, url }) => [name, url]));
    // A paper that the renewed order no longer names keeps its old address, and a delivery list
    // keeps its deliveryId.
    return papers.map((paper) => ({ ...paper, url: addresses.get(paper.name) ?? paper.url }));
  }

  private fetch({ deliveryId, name, url = '' }: Paper): Observable<Blob> {
    return deliveryId
      ? this.kavApiDeliveriesService.exportDelivery(deliveryId)
      : this.storedFiles.read({ name, url });
  }
}
