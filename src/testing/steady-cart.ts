import type { HttpBackend, HttpEvent } from '@angular/common/http';
import type { HttpTestingController } from '@angular/common/http/testing';
import { type Observable, ReplaySubject, share, tap } from 'rxjs';
import { cartOperations } from '#app/api/carts/operations';

/**
 * A server whose cart stays as it is while somebody reads it: whoever reads it once more meanwhile gets the same answer.
 * Tests say what the cart holds, and not how often the client looks.
 */
export function withSteadyCart(controller: HttpTestingController): HttpBackend {
  // It takes the requests, too, which its type keeps to itself.
  const server = controller as HttpTestingController & HttpBackend;
  let reading: Observable<HttpEvent<unknown>> | undefined;
  const end = () => (reading = undefined);
  return {
    handle: (request) => {
      if (request.method !== 'GET' || request.url !== cartOperations.getCart.path)
        return server.handle(request);
      return (reading ??= server
        .handle(request)
        .pipe(
          tap({ complete: end, error: end, unsubscribe: end }),
          share({ connector: () => new ReplaySubject() }),
        ));
    },
  };
}
