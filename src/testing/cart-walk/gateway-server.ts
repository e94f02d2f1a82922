import { type HttpBackend, HttpErrorResponse, type HttpEvent, HttpRequest } from '@angular/common/http';
import { delay, mergeMap, type Observable, of, throwError } from 'rxjs';
import { cartOperations } from '#app/api/carts/operations';
import type { CreateOrderResponse } from '#app/api/carts/types';
import { answerApi } from '../../../sandbox/api';
import { finishLater } from '../late-work';
import { toReceived } from '../received';
import { ShakyServer } from './shaky-server';

const ofOrders = [
  cartOperations.createOrder.path,
  cartOperations.createOrders.path,
  cartOperations.processOrderOffline.path,
];

/** A server whose gateway gives up on some orders, which arrive all the same. */
export class GatewayServer extends ShakyServer {
  private readonly chance: () => number;
  private readonly longestWork: number;
  private readonly works: (() => void)[] = [];

  constructor(random: () => number, longestWork = 150_000) {
    super(random);
    this.chance = random;
    this.longestWork = longestWork;
  }

  override connect(): HttpBackend & { close: () => void } {
    const { handle, close } = super.connect();
    const isGivenUp = ({ url }: HttpRequest<unknown>) =>
      !this.isCalm && ofOrders.some((path) => url.endsWith(path)) && this.chance() < 0.3;
    return { close, handle: (request) => (isGivenUp(request) ? this.giveUp(request) : handle(request)) };
  }

  /** A user's device sleeps while the server comes to the end of all its work. */
  sleep(days: number): void {
    for (const finish of this.works) finish();
    vi.setSystemTime(Date.now() + days * 24 * 60 * 60_000);
  }

  /** A colleague orders what the cart holds, and her client takes it out. */
  orderByColleague(): void {
    this.workFor('out-1');
    const post = new HttpRequest('POST', cartOperations.createOrder.path, {});
    const { succeeded } = answerApi(this.state, toReceived(post), () => undefined) as CreateOrderResponse;
    const cart = this.state.carts['out-1/store-1'];
    if (cart && succeeded) cart.lines = [];
  }

  private giveUp(request: HttpRequest<unknown>): Observable<HttpEvent<unknown>> {
    this.works.push(finishLater(this.state, toReceived(request), this.chance() * this.longestWork));
    return of(null).pipe(
      delay(this.chance() * 31_000),
      mergeMap(() => throwError(() => new HttpErrorResponse({ status: 504 }))),
    );
  }
}
