import { Service } from '@angular/core';
import { parseISO } from 'date-fns';
import type { PurchaseOrderEntry } from '#app/api/carts/types';
import { StorageKey } from '#app/core/config/storage-key';
import { readJson } from '#app/core/storage/storage-service';

/** When each purchase order of an uploaded cart shall arrive. The placement of the orders reads the stored list. */
@Service()
export class PurchaseOrderDays {
  dayOf(purchaseOrderNumber: string): Date | null {
    const { preferredDeliveryDate } = this.find(purchaseOrderNumber) ?? {};
    // The day as the customer chose it, wherever he is.
    return preferredDeliveryDate ? parseISO(preferredDeliveryDate.slice(0, 10)) : null;
  }

  /** Keeps what was chosen for those that are still in the cart. */
  record(numbers: readonly string[], usualDay?: string): void {
    this.save(
      numbers.map((purchaseOrderNumber) => {
        const known = this.find(purchaseOrderNumber);
        return {
          ...known,
          orderStatus: true,
          preferredDeliveryDate: known?.preferredDeliveryDate ?? usualDay,
          purchaseOrderNumber,
        };
      }),
    );
  }

  choose(purchaseOrderNumber: string, preferredDeliveryDate?: string): void {
    const others = this.read().filter((entry) => entry.purchaseOrderNumber !== purchaseOrderNumber);
    this.save([
      ...others,
      { orderStatus: true, preferredDeliveryDate, purchaseOrderNumber, succeeded: true },
    ]);
  }

  /** A new number is still the same order. */
  rename(number: string, newNumber: string): void {
    this.choose(newNumber, this.find(number)?.preferredDeliveryDate);
  }

  private find(number: string): PurchaseOrderEntry | undefined {
    return this.read().find(({ purchaseOrderNumber }) => purchaseOrderNumber === number);
  }

  private read(): PurchaseOrderEntry[] {
    return readJson<PurchaseOrderEntry[]>(StorageKey.purchaseOrders) ?? [];
  }

  private save(entries: readonly PurchaseOrderEntry[]): void {
    localStorage.setItem(StorageKey.purchaseOrders, JSON.stringify(entries));
  }
}
