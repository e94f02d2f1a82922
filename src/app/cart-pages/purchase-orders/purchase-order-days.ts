import { Service, signal } from '@angular/core';
import type { PurchaseOrderEntry } from '#app/api/carts/types';
import { StorageKey } from '#app/core/config/storage-key';
import { readDay } from '#app/core/dates/date-reading';
import { readList } from '#app/core/storage/storage-service';

/** When each purchase order of an uploaded cart shall arrive. The placement of the orders reads the stored list. */
@Service()
export class PurchaseOrderDays {
  /** Whoever shows the days hears of a new one. */
  private readonly saves = signal(0);

  /** By purchase-order number. An upload may have hundreds, so the list is read once for all of them. */
  get chosen(): ReadonlyMap<string, Date> {
    this.saves();
    const days = new Map<string, Date>();
    for (const { preferredDeliveryDate, purchaseOrderNumber } of this.read()) {
      const day = readDay(preferredDeliveryDate);
      if (day) days.set(purchaseOrderNumber, day);
    }
    return days;
  }

  /** Keeps what was chosen for those that are still in the cart. */
  record(numbers: readonly string[], usualDay?: string): void {
    const entries = new Map(this.read().map((entry) => [entry.purchaseOrderNumber, entry]));
    this.save(
      numbers.map((purchaseOrderNumber) => {
        const known = entries.get(purchaseOrderNumber);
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
    const known = this.read().find(({ purchaseOrderNumber }) => purchaseOrderNumber === number);
    this.choose(newNumber, known?.preferredDeliveryDate);
  }

  private read(): PurchaseOrderEntry[] {
    return readList(StorageKey.purchaseOrders);
  }

  private save(entries: readonly PurchaseOrderEntry[]): void {
    localStorage.setItem(StorageKey.purchaseOrders, JSON.stringify(entries));
    this.saves.update((count) => count + 1);
  }
}
