import { inject, Service } from '@angular/core';
import { AsyncSubject, concat, defer, EMPTY, finalize, Observable } from 'rxjs';
import { OutletService } from '#app/api/outlets/client';

/**
 * Tells the server for which outlet the user works. It keeps the one that it hears of last, so a choice waits for
 * the one before: at a start by a link, two follow each other at once.
 */
@Service()
export class OutletChoice {
  private readonly outletService = inject(OutletService);
  private last: Observable<never> = EMPTY;

  choose(outletId: string): Observable<unknown> {
    return defer(() => {
      const earlier = this.last;
      const end = new AsyncSubject<never>();
      this.last = end;
      return concat(earlier, this.outletService.setOutlet(outletId)).pipe(finalize(() => end.complete()));
    });
  }
}
