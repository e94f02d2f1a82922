import { inject, Service } from '@angular/core';
import { defer, first, from, interval, map, Observable, of, timeout } from 'rxjs';
import { UnsentWork } from '#app/core/session/unsent-work';
import { isAppOnline } from '#app/core/settings/app-mode';
import { ModalId } from '#app/ui/modals/modal-id';
import { ModalService } from '#app/ui/modals/modal-service';
import { ProductsBuffer } from '../products-buffer/products-buffer';

/** A user who wants to go on does not wait longer for the server. */
const longestWait = 5000;
const lookingPause = 100;

/** Sends the quantities that still wait before the user leaves the outlet, its store or the client. */
@Service()
export class UnsentChanges {
  private readonly modalService = inject(ModalService);
  private readonly productsBuffer = inject(ProductsBuffer);
  private readonly unsentWork = inject(UnsentWork);

  watch(): void {
    this.unsentWork.add(() => this.send());
  }

  private send(): Observable<boolean> {
    return defer(() => {
      if (this.productsBuffer.isEmpty || !isAppOnline()) return of(true);
      this.productsBuffer.send();
      // Another tab may be the one that sends them.
      return interval(lookingPause).pipe(
        first(() => this.productsBuffer.isEmpty),
        map(() => true),
        timeout({ first: longestWait, with: () => from(this.ask()) }),
      );
    });
  }

  private async ask(): Promise<boolean> {
    const answer = await this.modalService.ask(ModalId.unsentCartChanges);
    return answer?.mayLeave ?? false;
  }
}
