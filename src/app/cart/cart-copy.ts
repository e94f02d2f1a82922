import { Service } from '@angular/core';
import { StorageKey } from '#app/core/config/storage-key';

/** For as long nobody is expected to change the same cart on another device. */
const trustedFor = 60_000;

const readMark = (): string | null => localStorage.getItem(StorageKey.cartChange);

/**
 * Tells whether the cart on this page is still the server's. Tabs, devices and colleagues share it, and new
 * quantities go out as the whole list of its lines: from an old list, they would delete what others have added.
 */
@Service()
export class CartCopy {
  private known = readMark();
  private asked = this.known;
  private renewedAt = 0;

  get isOutdated(): boolean {
    return this.known !== readMark() || Date.now() - this.renewedAt > trustedFor;
  }

  /** A request for the cart leaves. */
  beginReading(): void {
    this.asked = readMark();
  }

  /** A request that changes the cart leaves. Its mark is for the other tabs. */
  beginChange(): void {
    const isKnown = this.known === readMark();
    this.asked = `${Date.now()} ${Math.random()}`;
    localStorage.setItem(StorageKey.cartChange, this.asked);
    if (isKnown) this.known = this.asked;
  }

  /** The answer is on the page. */
  renew(): void {
    this.known = this.asked;
    this.renewedAt = Date.now();
  }
}
