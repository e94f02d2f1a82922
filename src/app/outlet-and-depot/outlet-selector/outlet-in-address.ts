import { inject } from '@angular/core';
import { ActivatedRoute } from '@angular/router';
import { Store } from '@ngrx/store';
import { selectContactOutlet } from '#app/core/auth-state/selectors';
import { StorageKey } from '#app/core/config/storage-key';

/** The number of one of the user's outlets in the brewer's books, which a link from outside can name. */
export const outletInAddress = ({ snapshot: { queryParamMap } }: ActivatedRoute): string | null =>
  queryParamMap.get('semId') ?? queryParamMap.get('semid');

/** For a page without the selector: the next one that has it changes to the outlet. */
export function keepOutletInAddress(): void {
  const semId = outletInAddress(inject(ActivatedRoute));
  const present = inject(Store).selectSignal(selectContactOutlet)();
  if (semId && semId !== present?.semId) localStorage.setItem(StorageKey.currentOutletSemId, semId);
}
