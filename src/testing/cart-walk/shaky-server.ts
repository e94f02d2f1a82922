import { HttpBackend, HttpErrorResponse, HttpEvent, HttpRequest, HttpResponse } from '@angular/common/http';
import { Observable } from 'rxjs';
import type { CurrentUser } from '#app/api/security/types';
import { answerApi } from '../../../sandbox/api';
import { Refusal } from '../../../sandbox/routes';
import type { Received } from '../../../sandbox/server';
import { seed } from '../../../sandbox/state';
import { toReceived } from '../received';

type Fate = 'answered' | 'refused' | 'never sent' | 'answer lost' | 'given up';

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

  /** The requests of one page. Those on their way when it closes have arrived by then, or never will. */
  connect(): HttpBackend & { close: () => void } {
    const onTheirWay = new Set<() => void>();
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
          onTheirWay.add(arrive);
          this.requests++;
          setTimeout(() => onTheirWay.has(arrive) && arrive(), this.delay());
          setTimeout(answer, 1500 * this.pace + this.delay());
        }),
      close: () => {
        isClosed = true;
        for (const arrive of [...onTheirWay]) {
          if (this.random() < 0.5) arrive();
          else onTheirWay.delete(arrive);
        }
      },
    };
  }

  get customer(): CurrentUser | undefined {
    return this.state.accounts.find(({ user }) => user.userName === 'customer')?.user;
  }

  quantities(outletId: string, storeId = 'store-1'): Record<string, number> {
    const { lines = [] } = this.state.carts[`${outletId}/${storeId}`] ?? {};
    return Object.fromEntries(lines.map(({ productId, quantity }) => [productId, quantity]));
  }

  changeByColleague(outletId: string, productId: string, quantity: number, storeId = 'store-1'): void {
    const cart = (this.state.carts[`${outletId}/${storeId}`] ??= { id: `cart of ${outletId}`, lines: [] });
    const others = cart.lines.filter((line) => line.productId !== productId);
    const line = { id: `l-${productId}`, productId, quantity, storeId, purchaseOrderNumber: '' };
    const seenPrice = this.state.products[productId]?.salePrice ?? 0;
    cart.lines = [...others, { ...line, isSelected: true, seenPrice }];
  }

  private answer(received: Received): unknown {
    return structuredClone(answerApi(this.state, received, () => undefined));
  }

  /** A late request is for the outlet that its user had chosen when it was sent. */
  private finishLate(received: Received): void {
    const { contact } = this.customer ?? {};
    this.requests++;
    setTimeout(() => {
      this.requests--;
      const { customer } = this;
      const chosen = customer?.contact;
      if (customer) customer.contact = contact;
      this.answer(received);
      if (customer) customer.contact = chosen;
      this.hasBeenLate = true;
    }, this.random() * longestWork);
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
