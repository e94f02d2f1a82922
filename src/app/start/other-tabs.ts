import { inject } from '@angular/core';
import { debounceTime, filter, fromEvent } from 'rxjs';
import type { FulfillmentCenter } from '#app/api/fulfillment-centers/types';
import { selectAuthUser } from '#app/core/auth-state/selectors';
import { StorageKey } from '#app/core/config/storage-key';
import { InitDataManagerService } from '#app/core/session/init-data-manager';
import { selectFfcId } from '#app/core/settings/selectors';
import { readJson } from '#app/core/storage/storage-service';
import { StoreService } from '#app/core/store/store-service';

/** A new outlet is followed by its distributor. */
const pause = 500;

/**
 * The server knows one outlet and one distributor for all tabs of a browser. A tab that went on with others would
 * show one outlet and order for another.
 */
export function followOtherTabs(): void {
  const dataManager = inject(InitDataManagerService);
  const storeService = inject(StoreService);

  const hasOtherContext = (): boolean => {
    const user = storeService.getSelector(selectAuthUser);
    const centerId = storeService.getSelector(selectFfcId);
    const chosen = readJson<FulfillmentCenter>(StorageKey.fulfillmentCenter);
    const isOtherOutlet = localStorage.getItem(StorageKey.outletExternalId) !== (user?.outlet?.outerId ?? '');
    return Boolean(user) && (isOtherOutlet || Boolean(centerId && chosen && chosen.id !== centerId));
  };
  // Heard only in the tabs that did not write.
  fromEvent<StorageEvent>(window, 'storage')
    .pipe(
      filter(({ key }) => key === StorageKey.outletExternalId || key === StorageKey.fulfillmentCenter),
      debounceTime(pause),
      filter(hasOtherContext),
    )
    .subscribe(() => void dataManager.initWorker(true, true));
}
