import { inject, Service } from '@angular/core';
import { mergeMap, Observable, of, throwError } from 'rxjs';
import { KavApiDistributorsService } from '#app/api/distributor/client';
import type { ProductAvailability } from '#app/api/distributor/types';
import { settle } from '#app/api/lost-answer';

/** Tells whether a distributor's products have changed as he wanted, also where nobody has answered. */
@Service()
export class ProductChanges {
  private readonly distributorsApi = inject(KavApiDistributorsService);

  /** Fails when they have not, or when nobody knows. */
  make(
    request: Observable<unknown>,
    isMade: (products: readonly ProductAvailability[]) => boolean,
  ): Observable<true> {
    const products = this.distributorsApi.getProductAvailabilities();
    return settle(request, products, (found) => (isMade(found) ? 'done' : 'unchanged')).pipe(
      mergeMap(({ is }) =>
        is === 'answered' || is === 'done'
          ? of(true as const)
          : throwError(() => new Error('The products are not known to have changed')),
      ),
    );
  }
}
