import { inject, Service } from '@angular/core';
import { mergeMap, Observable, of, throwError } from 'rxjs';
import { KavApiDistributorsService } from '#app/api/distributor/client';
import type { ProductAvailability } from '#app/api/distributor/types';
import { settle } from '#app/api/lost-answer';
import { AlertService } from '#app/core/messages/alert-service';
import { tellDoubt } from '#app/core/messages/tell-doubt';

/** Tells whether a distributor's products have changed as he wanted, also where nobody has answered. */
@Service()
export class ProductChanges {
  private readonly patience = tellDoubt(inject(AlertService));
  private readonly distributorsApi = inject(KavApiDistributorsService);

  /** Fails when they have not, or when nobody knows. */
  make(
    request: Observable<unknown>,
    isMade: (products: readonly ProductAvailability[]) => boolean,
  ): Observable<true> {
    const products = this.distributorsApi.getProductAvailabilities();
    return settle(request, products, (found) => (isMade(found) ? 'done' : 'unchanged'), this.patience).pipe(
      mergeMap(({ is }) =>
        is === 'answered' || is === 'done'
          ? of(true as const)
          : throwError(() => new Error('The products are not known to have changed')),
      ),
    );
  }
}
