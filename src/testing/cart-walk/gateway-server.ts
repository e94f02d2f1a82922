/*
 * Simulates orders that the client sees fail with 504 although the server still carries them out.
 * `connect` wraps the handler of `ShakyServer` and diverts about three in ten order requests to
 * `giveUp`, unless the server is calm. There the work and the failure run on separate random
 * delays, so either may come first: with the default, up to 150 seconds for the order and 31 for
 * the 504.
 */
import { type HttpBackend, HttpErrorResponse, type HttpEvent, HttpRequest } from '@angular/common/http';
import { delay, mergeMap, type Observable, of, throwError } from 'rxjs';
import { cartOperations } from '#app/api/carts/operations';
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
    // `setSystemTime` moves the clock without firing timers, so pending orders are finished by
    // hand first.
    for (const finish of this.works) finish();
    vi.setSystemTime(Date.now() + days * 24 * 60 * 60_000);
  }

  private giveUp(request: HttpRequest<unknown>): Observable<HttpEvent<unknown>> {
    this.works.push(finishLater(this.state, toReceived(request), this.chance() * this.longestWork));
    return of(null).pipe(
      delay(this.chance() * 31_000),
      mergeMap(() => throwError(() => new HttpErrorResponse({ status: 504 }))),
    );
  }
}
