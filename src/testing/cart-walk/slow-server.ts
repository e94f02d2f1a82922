import { type HttpBackend, type HttpEvent, HttpRequest, HttpResponse } from '@angular/common/http';
import { Observable } from 'rxjs';
import { toReceived } from '../received';
import { isOfCart, ShakyServer } from './shaky-server';

/** Takes its time over changes of the cart, and does them also when their page is gone. */
export class SlowServer extends ShakyServer {
  /** In milliseconds. */
  pause = 0;
  /** The first change has arrived. */
  isAtWork = false;

  constructor() {
    super(() => 0);
    this.isCalm = true;
  }

  override connect(): HttpBackend & { close: () => void } {
    const { close, handle } = super.connect();
    let isOpen = true;
    return {
      close: () => {
        isOpen = false;
        close();
      },
      handle: (request: HttpRequest<unknown>) => {
        const received = toReceived(request);
        if (!this.pause || !isOfCart(received)) return handle(request);
        return new Observable<HttpEvent<unknown>>((page) => {
          this.isAtWork = true;
          setTimeout(() => {
            const body = this.answer(received);
            if (!isOpen) return;
            page.next(new HttpResponse({ body }));
            page.complete();
          }, this.pause);
        });
      },
    };
  }
}
