import { inject, Service } from '@angular/core';
import { BehaviorSubject } from 'rxjs';
import { CookieName } from '#app/core/config/cookie-name';
import { CookiesService } from '#app/core/storage/cookies-service';
import { asList } from '#app/core/storage/storage-service';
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

function withLocation(
  entries: readonly ItemLocationEntry[],
  added: ItemLocationEntry,
): readonly ItemLocationEntry[] {
  const stays = added.location === noUpdate;
  const made = { ...added, location: stays ? ItemListLocation.CART : added.location };
  const replace = (entry: ItemLocationEntry, next: ItemLocationEntry) =>
    entries.map((other) => (other === entry ? next : other));
  const ofItem = entries.filter(({ itemId }) => itemId === added.itemId);
  const [first] = ofItem;
  const ofOutlet = ofItem.find(({ outletId }) => outletId === added.outletId);
  if (!first || !ofOutlet) return [...entries, made];
  if (!stays && added.location !== first.location) return replace(ofOutlet, made);
  if (!first.removedFromPage) return entries;
  const { removedFromPage: _, ...back } = first;
  return replace(first, { ...back, location: made.location, list_name: made.list_name ?? first.list_name });
}

/** Remembers for each product of an outlet where it was put into the cart, until the order is placed. */
@Service()
export class ItemLocationService {
  private readonly cookies = inject(CookiesService);
  readonly itemLocation$ = new BehaviorSubject<readonly ItemLocationEntry[]>(this.read());

  addItemLocation(sku: string, location: string, listName?: string): void {
    this.add([sku], location, listName);
  }

  removeItemLocation(sku: string, page: string): void {
    const entry = this.getItemLocation(sku);
    if (entry) this.replace(entry, { ...entry, removedFromPage: page });
    else console.warn(`item with id ${sku} not found for removal`);
  }

  /** Notes one location for all these lines, by the SKUs of their products. */
  addItemListLocation(lines: readonly { sku: string; product?: { sku: string } }[], location: string): void {
    this.add(
      lines.map((line) => line.product?.sku ?? line.sku),
      location,
    );
  }

  getItemLocation(sku: string): ItemLocationEntry | undefined {
    return this.itemLocation$.value.find(({ itemId }) => itemId === sku);
  }

  /** As another tab may have left them. A look into the cookies takes a millisecond, so one serves for a whole list. */
  getItemLocationsFromStorage(): (sku: string) => ItemLocationEntry | undefined {
    const entries = this.read();
    return (sku) => entries.find(({ itemId }) => itemId === sku);
  }

  /** Forgets the present outlet's products. */
  deleteProductUsingOutletId(): void {
    const outletId = this.outletId;
    this.save(this.itemLocation$.value.filter((entry) => entry.outletId !== outletId));
  }

  private get outletId(): string | undefined {
    return this.cookies.getCookie(CookieName.CURRENT_OUTLET);
  }

  private add(skus: readonly string[], location: string, listName?: string): void {
    const { outletId } = this;
    const before = this.itemLocation$.value;
    const entries = skus.reduce(
      (all, sku) => withLocation(all, { itemId: sku, location, outletId, list_name: listName }),
      before,
    );
    if (entries !== before) this.save(entries);
  }

  private replace(entry: ItemLocationEntry, next: ItemLocationEntry): void {
    this.save(this.itemLocation$.value.map((other) => (other === entry ? next : other)));
  }

  /** The oldest entries make room: browsers drop a cookie that is too long as a whole. */
  private save(entries: readonly ItemLocationEntry[]): void {
    const texts = entries.map(toAscii);
    let first = texts.length;
    for (let length = 1; first > 0; first--) {
      length += (texts[first - 1]?.length ?? 0) + 1;
      if (length > longestValue) break;
    }
    this.itemLocation$.next(entries.slice(first));
    this.cookies.setExpireItemListCookie(CookieName.ITEM_LIST_LOCATION, `[${texts.slice(first).join()}]`);
  }

  private read(): ItemLocationEntry[] {
    const stored = this.cookies.getCookie(CookieName.ITEM_LIST_LOCATION);
    if (!stored) return [];
    try {
      return asList(JSON.parse(stored));
    } catch (error) {
      console.error('Error parsing item locations from local storage:', error);
      return [];
    }
  }
}
