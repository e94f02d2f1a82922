import { HttpBackend, HttpErrorResponse, HttpEvent, HttpRequest, HttpResponse } from '@angular/common/http';
import { Observable } from 'rxjs';
import { cartOperations } from '#app/api/carts/operations';
import type { CartLineUpdate, CreateOrderResponse } from '#app/api/carts/types';
import type { CurrentUser } from '#app/api/security/types';
import { FeatureName } from '#app/core/config/feature-name';
import { answerApi } from '../../../sandbox/api';
import type { StoredCart } from '../../../sandbox/cart/contents';
import { Refusal } from '../../../sandbox/routes';
import type { Received } from '../../../sandbox/server';
import { seed } from '../../../sandbox/state';
import { finishLater } from '../late-work';
import { toReceived } from '../received';

type Fate = 'answered' | 'refused' | 'never sent' | 'answer lost' | 'given up';

const splitFeature = FeatureName.SplitOrdersBySuppliersWhenCheckout;

/** Product and store of a line, by its name in a walk. */
export function lineOf(name: string): { productId: string; storeId?: string } {
  const [productId = '', storeId] = name.split(' of ');
  return { productId, storeId };
}

/** Replaces or empties the cart. */
export const isOfCart = ({ method, path }: Received): boolean =>
  /\/cart\/items$|\/orders\/[^/]+\/cart$/.test(path) && method !== 'GET';

const failures = { refused: 503, 'never sent': 0, 'answer lost': 0, 'given up': 504 };
/** In milliseconds, how long the server may go on after its gateway has given up. */
const longestWork = 20_000;

/** The stand-in backend behind a network that delays requests, loses them, and loses answers. */
export class ShakyServer {
  readonly state = seed({ firstLanguage: 'en-US' });
  isCalm = false;
  /** A save has arrived after its answer was given up, and has perhaps undone newer ones. */
  hasBeenLate = false;
  private requests = 0;
  /** A fast server leaves moments between a reply and the next request. */
  private readonly pace: number;
  private readonly random: () => number;
  /** A gateway gives up on some saves while the server goes on. */
  private readonly hasGateway: boolean;

  constructor(random: () => number, { hasGateway = false } = {}) {
    this.random = random;
    this.hasGateway = hasGateway;
    this.pace = random() < 0.5 ? 0.1 : 1;
    this.state.accessTokens = { token: 'customer' };
  }

  /** No page is between reading the cart and writing it, which nothing can keep a colleague's change from. */
  get isQuiet(): boolean {
    return !this.requests;
  }

  /** The requests of one page. Those on their way when it closes have arrived by then, arrive later, or never will. */
  connect(): HttpBackend & { close: () => void } {
    const onTheirWay = new Map<() => void, Received>();
    let isClosed = false;
    return {
      handle: (request: HttpRequest<unknown>) =>
        new Observable<HttpEvent<unknown>>((page) => {
          if (isClosed) return;
          const fate = this.nextFate(request);
          const received = toReceived(request);
          let reply: unknown = null;
          let failure = 0;
          const arrive = () => {
            onTheirWay.delete(arrive);
            if (fate === 'given up') this.finishLate(received);
            else if (fate !== 'never sent' && fate !== 'refused') {
              try {
                reply = this.answer(received);
              } catch (error) {
                if (!(error instanceof Refusal)) throw error;
                failure = error.status;
              }
            }
          };
          const answer = () => {
            // A page may write what it has just read.
            setTimeout(() => this.requests--, 100);
            if (isClosed) return;
            if (fate === 'answered' && !failure) {
              page.next(new HttpResponse({ body: reply, url: request.url }));
              page.complete();
            } else {
              const status = fate === 'answered' ? failure : failures[fate];
              page.error(new HttpErrorResponse({ status, url: request.url }));
            }
          };
          onTheirWay.set(arrive, received);
          this.requests++;
          setTimeout(() => onTheirWay.has(arrive) && arrive(), this.delay());
          setTimeout(answer, 1500 * this.pace + this.delay());
        }),
      close: () => {
        isClosed = true;
        for (const [arrive, received] of [...onTheirWay]) {
          const chance = this.random();
          if (chance < 0.3) arrive();
          else onTheirWay.delete(arrive);
          if (chance > 0.6 && this.hasGateway && isOfCart(received)) this.finishLate(received);
        }
      },
    };
  }

  get customer(): CurrentUser | undefined {
    return this.state.accounts.find(({ user }) => user.userName === 'customer')?.user;
  }

  /** Each cart holds the goods of several depots from now on. */
  splitBySupplier(): void {
    const cart = this.cartOf('out-1');
    this.state.settings.features.push({ name: splitFeature, isActive: true });
    this.state.carts = { 'out-1': cart };
  }

  get isSplit(): boolean {
    return this.state.settings.features.some(({ isActive, name }) => isActive && name === splitFeature);
  }

  /** In a walk each line has a name: its product's id, and another depot's with its store. */
  nameOf = ({ productId, storeId }: Pick<CartLineUpdate, 'productId' | 'storeId'>): string =>
    this.isSplit && storeId !== 'store-1' ? `${productId} of ${storeId}` : productId;

  quantities(outletId: string, storeId?: string): Record<string, number> {
    const { lines } = this.cartOf(outletId, storeId);
    return Object.fromEntries(lines.map((line) => [this.nameOf(line), line.quantity]));
  }

  changeByColleague(outletId: string, name: string, quantity: number, cartStoreId?: string): void {
    const cart = this.cartOf(outletId, cartStoreId);
    const others = cart.lines.filter((line) => this.nameOf(line) !== name);
    const { id = `l-${name}` } = cart.lines.find((line) => this.nameOf(line) === name) ?? {};
    const { productId, storeId = cartStoreId ?? 'store-1' } = lineOf(name);
    const line = { id, productId, quantity, storeId, purchaseOrderNumber: '' };
    const seenPrice = this.state.products[productId]?.salePrice ?? 0;
    cart.lines = [...others, { ...line, isSelected: true, seenPrice }];
  }

  /** A colleague raises a quantity on another device, in the same cart. */
  raiseByColleague(name: string, quantity: number): void {
    const line = this.cartOf('out-1').lines.find((other) => this.nameOf(other) === name);
    if (line) line.quantity += quantity;
    else this.changeByColleague('out-1', name, quantity);
  }

  /** A colleague orders what the cart holds, and her client takes it out. */
  orderByColleague(): void {
    this.workFor('out-1');
    const post = new HttpRequest('POST', cartOperations.createOrder.path, {});
    const { succeeded } = answerApi(this.state, toReceived(post), () => undefined) as CreateOrderResponse;
    const cart = this.state.carts['out-1/store-1'];
    if (cart && succeeded) cart.lines = [];
  }

  protected cartOf(outletId: string, storeId = 'store-1'): StoredCart {
    const key = this.isSplit ? outletId : `${outletId}/${storeId}`;
    return (this.state.carts[key] ??= { id: `cart of ${outletId}`, lines: [] });
  }

  /** The user himself changes a quantity on another device, which works for this outlet. */
  changeOnOtherDevice(outletId: string, productId: string, quantity: number): void {
    this.workFor(outletId);
    this.changeByColleague(outletId, productId, quantity);
  }

  protected workFor(outletId: string): void {
    const { customer } = this;
    const outlet = customer?.contact?.outlets?.find(({ id }) => id === outletId);
    if (customer) customer.contact = { ...customer.contact, outlet };
  }

  protected answer(received: Received): unknown {
    return structuredClone(answerApi(this.state, received, () => undefined));
  }

  private finishLate(received: Received): void {
    const lag = this.random() * longestWork;
    this.requests++;
    finishLater(this.state, received, lag);
    setTimeout(() => {
      this.hasBeenLate = true;
      // Until its page has noticed, nobody can tell what it has undone from what a colleague changes.
      setTimeout(() => this.requests--, longestWork);
    }, lag);
  }

  private delay = (): number => (this.isCalm ? 10 : this.random() * 1400 * this.pace);

  private nextFate({ method, url }: HttpRequest<unknown>): Fate {
    const chance = this.isCalm ? 1 : this.random();
    if (this.hasGateway && chance < 0.05 && method === 'PUT' && url.endsWith('/cart/items'))
      return 'given up';
    if (chance > 0.3) return 'answered';
    if (chance > 0.2) return 'refused';
    return chance > 0.1 ? 'never sent' : 'answer lost';
  }
}
