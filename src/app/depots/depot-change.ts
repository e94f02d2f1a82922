import { inject, Service } from '@angular/core';
import { Store } from '@ngrx/store';
import { TranslateService } from '@ngx-translate/core';
import { filter, map, type Observable, of } from 'rxjs';
import type { FulfillmentCenter } from '#app/api/fulfillment-centers/types';
import { AlertService } from '#app/core/messages/alert-service';
import { UnsentWork } from '#app/core/session/unsent-work';
import { depotName } from './depot-name';
import { CurrentDepot } from './current-depot';
import { selectDepotId } from './selectors';

/** Leads to the depot that an order comes from. The customer has asked for its products, so he hears who delivers them. */
@Service()
export class DepotChange {
  private readonly alertService = inject(AlertService);
  private readonly currentDepot = inject(CurrentDepot);
  private readonly depotId = inject(Store).selectSignal(selectDepotId);
  private readonly nameOf = depotName();
  private readonly translateService = inject(TranslateService);
  private readonly unsentWork = inject(UnsentWork);

  /** Without a value, the user would rather stay with his unsent changes. */
  to(depot: FulfillmentCenter): Observable<void> {
    if (this.currentDepot.isChosen && this.depotId() === depot.id) return of(undefined);
    return this.unsentWork.mayLeave('depot').pipe(
      filter(Boolean),
      map(() => {
        const before = this.depotId();
        this.currentDepot.choose(depot);
        const text = this.translateService.instant('depots.changed', {
          depot: this.nameOf()(depot),
        }) as string;
        if (before && before !== depot.id) this.alertService.success(text, true);
      }),
    );
  }
}
