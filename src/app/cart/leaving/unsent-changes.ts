import { DestroyRef, inject, Service } from '@angular/core';
import { takeUntilDestroyed } from '@angular/core/rxjs-interop';
import { defer, first, from, fromEvent, interval, map, Observable, of, timeout } from 'rxjs';
import { UnsentWork } from '#app/core/session/unsent-work';
import { isAppOnline } from '#app/core/settings/app-mode';
import { ModalId } from '#app/ui/modals/modal-id';
import { ModalService } from '#app/ui/modals/modal-service';
import { CartService } from '../cart-service';
import { ProductsBuffer } from '../products-buffer/products-buffer';

/** A user who wants to go on does not wait longer for the server. */
const longestWait = 5000;
const lookingPause = 100;

/** Lets what the user has done to the cart reach it before he leaves the outlet, its store or the client. */
@Service()
export class UnsentChanges {
  private readonly cartService = inject(CartService);
  private readonly destroyRef = inject(DestroyRef);
  private readonly modalService = inject(ModalService);
  private readonly productsBuffer = inject(ProductsBuffer);
  private readonly unsentWork = inject(UnsentWork);

  watch(): void {
    this.unsentWork.add(() => this.send());
    // A number counts once its field is left. A reload or a closed tab leaves none.
    fromEvent(window, 'pagehide')
      .pipe(takeUntilDestroyed(this.destroyRef))
      .subscribe(() => (document.activeElement as HTMLElement | null)?.blur());
  }

  private send(): Observable<boolean> {
    return defer(() => {
      if (this.cartService.isSettled || !isAppOnline()) return of(true);
      this.productsBuffer.send();
      // Another tab may be the one that sends them.
      return interval(lookingPause).pipe(
        first(() => this.cartService.isSettled),
        map(() => true),
        timeout({ first: longestWait, with: () => from(this.ask()) }),
      );
    });
  }

  private async ask(): Promise<boolean> {
    const answer = await this.modalService.ask(ModalId.unsentCartChanges, { text: 'unsent' });
    return answer?.mayLeave ?? false;
  }
}
