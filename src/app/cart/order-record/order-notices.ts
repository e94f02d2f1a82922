import { computed, inject, Service } from '@angular/core';
import { Store } from '@ngrx/store';
import { selectAuthUser, selectContactOutlet } from '#app/core/auth-state/selectors';
import { StorageKey } from '#app/core/config/storage-key';
import { storedSignal } from '#app/core/storage/stored-signal';

type Outcome =
  | 'basket-elsewhere'
  | 'order-arrived'
  | 'order-elsewhere'
  | 'order-late'
  | 'order-lost'
  | 'order-part'
  | 'order-price'
  | 'order-twice';

/** What has become of an order for whose answer nobody waited any more. */
export interface OrderNotice {
  userId?: string;
  outletId?: string;
  outcome: Outcome;
  numbers?: readonly string[];
  /** Where the server has divided the order, its pages are known by this number. */
  originalNumber?: string;
  /** It was to be paid while ordering. Whoever has missed its page may have paid it or not. */
  isPaidOnline?: boolean;
  /** Name of the outlet that got what was meant for this one. */
  outlet?: string;
  /** What the customer has ordered since. */
  again?: readonly string[];
  /** In minor units: what it costs, and what its customer has seen without the network. */
  total?: number;
  seenTotal?: number;
}

/** Such a page only leads to a payment provider, or back from him, and says nothing of the order. */
export const leadsToProvider = (url: string): boolean =>
  url.endsWith('/process-apm') || /^\/(failed|payment-process|smart-field)\b/.test(url);

/**
 * Kept in the browser until their customer has read them: he may be on his way to another page or outlet, or gone, when
 * they come.
 */
@Service()
export class OrderNotices {
  private readonly store = inject(Store);
  private readonly outlet = this.store.selectSignal(selectContactOutlet);
  private readonly user = this.store.selectSignal(selectAuthUser);
  private readonly notices = storedSignal<readonly OrderNotice[]>(StorageKey.orderNotices, []);

  /** For the outlet that is open, whose cart they speak of. */
  readonly own = computed(() =>
    this.notices().filter(
      ({ outletId, userId }) => userId === this.user()?.id && outletId === this.outlet()?.id,
    ),
  );

  add(notice: Omit<OrderNotice, 'outletId' | 'userId'>): void {
    const isSaid = ({ numbers, outcome }: OrderNotice) =>
      outcome === notice.outcome && (notice.numbers ?? []).every((number) => numbers?.includes(number));
    if (this.own().some(isSaid)) return;
    const others = this.notices.now().filter((other) => !isSaid(other));
    this.notices.set([...others, { ...notice, userId: this.user()?.id, outletId: this.outlet()?.id }]);
  }

  /** A page of its own says more of an order than that it is there. */
  see(url: string): void {
    if (leadsToProvider(url)) return;
    const isSeen = ({ numbers = [], originalNumber, outcome }: OrderNotice) =>
      outcome === 'order-arrived' &&
      [originalNumber, ...numbers].some((number) => number && url.includes(number));
    const notices = this.notices.now();
    if (notices.some(isSeen)) this.notices.set(notices.filter((notice) => !isSeen(notice)));
  }

  /** The order is cancelled or taken back. A notice that asks for more than that stays. */
  end(number: string): void {
    const asksForMore = ({ numbers = [], outcome }: OrderNotice) =>
      outcome === 'order-part' || (outcome === 'order-elsewhere' && numbers.length > 1);
    const names = ({ again = [], numbers = [], originalNumber }: OrderNotice) =>
      [originalNumber, ...numbers, ...again].includes(number);
    const left = this.notices.now().flatMap((notice) => {
      if (!names(notice) || asksForMore(notice)) return notice;
      const numbers = (notice.numbers ?? []).filter((other) => other !== number);
      return notice.outcome === 'order-twice' && numbers.length > 1 ? { ...notice, numbers } : [];
    });
    this.notices.set(left);
  }

  remove(notices: readonly OrderNotice[]): void {
    if (!notices.length) return;
    const texts = notices.map((notice) => JSON.stringify(notice));
    this.notices.set(this.notices.now().filter((notice) => !texts.includes(JSON.stringify(notice))));
  }
}
