import { inject, Service } from '@angular/core';
import { BehaviorSubject } from 'rxjs';
import { CookieName } from '#app/core/config/cookie-name';
import { CookiesService } from '#app/core/storage/cookies-service';
import { ItemListLocation, noUpdate } from './item-list-location';

export interface ItemLocationEntry {
  itemId: string;
  location: string;
  outletId?: string;
  list_name?: string;
  removedFromPage?: string;
}

/** Browsers keep 4096 bytes of a cookie, with its name. */
const longestValue = 4096 - CookieName.ITEM_LIST_LOCATION.length - 1;

/** JSON in the signs that a cookie takes as they are. */
const toAscii = (value: unknown): string =>
  JSON.stringify(value).replace(
    /[^ -~]|[%;]/g,
    (sign) => `\\u${sign.charCodeAt(0).toString(16).padStart(4, '0')}`,
  );

/** Remembers for each product of an outlet where it was put into the cart, until the order is placed. */
@Service()
export class ItemLocationService {
  private readonly cookies = inject(CookiesService);
  readonly itemLocation$ = new BehaviorSubject<readonly ItemLocationEntry[]>(this.read());

  addItemLocation(sku: string, location: string, listName?: string): void {
    const entries = this.itemLocation$.value;
    const outletId = this.outletId;
    const stays = location === noUpdate;
    const first = entries.find(({ itemId }) => itemId === sku);
    const ofOutlet = entries.find((entry) => entry.itemId === sku && entry.outletId === outletId);
    const made: ItemLocationEntry = {
      itemId: sku,
      location: stays ? ItemListLocation.CART : location,
      outletId,
      list_name: listName,
    };
    if (!first || !ofOutlet) this.save([...entries, made]);
    else if (!stays && location !== first.location) this.replace(ofOutlet, made);
    else if (first.removedFromPage) {
      const { removedFromPage: _, ...back } = first;
      this.replace(first, { ...back, location: made.location, list_name: listName ?? first.list_name });
    }
  }

  removeItemLocation(sku: string, page: string): void {
    const entry = this.getItemLocation(sku);
    if (entry) this.replace(entry, { ...entry, removedFromPage: page });
    else console.warn(`item with id ${sku} not found for removal`);
  }

  /** The same location for every line, by the SKU of its product. */
  addItemListLocation(lines: readonly { sku: string; product?: { sku: string } }[], location: string): void {
    for (const line of lines) this.addItemLocation(line.product?.sku ?? line.sku, location);
  }

  getItemLocation(sku: string): ItemLocationEntry | undefined {
    return this.itemLocation$.value.find(({ itemId }) => itemId === sku);
  }

  /** As another tab may have left it. */
  getItemLocationFromStorage(sku: string): ItemLocationEntry | undefined {
    return this.read().find(({ itemId }) => itemId === sku);
  }

  /** Forgets the present outlet's products. */
  deleteProductUsingOutletId(): void {
    const outletId = this.outletId;
    this.save(this.itemLocation$.value.filter((entry) => entry.outletId !== outletId));
  }

  private get outletId(): string | undefined {
    return this.cookies.getCookie(CookieName.CURRENT_OUTLET);
  }

  private replace(entry: ItemLocationEntry, next: ItemLocationEntry): void {
    this.save(this.itemLocation$.value.map((other) => (other === entry ? next : other)));
  }

  /** The oldest entries make room: browsers drop a cookie that is too long as a whole. */
  private save(entries: readonly ItemLocationEntry[]): void {
    const text = toAscii(entries);
    if (text.length > longestValue) return this.save(entries.slice(1));
    this.itemLocation$.next(entries);
    this.cookies.setExpireItemListCookie(CookieName.ITEM_LIST_LOCATION, text);
  }

  private read(): ItemLocationEntry[] {
    const stored = this.cookies.getCookie(CookieName.ITEM_LIST_LOCATION);
    if (!stored) return [];
    try {
      return JSON.parse(stored) as ItemLocationEntry[];
    } catch (error) {
      console.error('Error parsing item locations from local storage:', error);
      return [];
    }
  }
}
