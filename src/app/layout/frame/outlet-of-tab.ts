import { effect, inject, untracked } from '@angular/core';
import { Store } from '@ngrx/store';
import { TranslateService } from '@ngx-translate/core';
import { OutletNames } from '#app/core/auth-state/outlet-names';
import { selectContactOutlet } from '#app/core/auth-state/selectors';
import { StorageKey } from '#app/core/config/storage-key';
import { AlertService } from '#app/core/messages/alert-service';
import { keptWork } from '#app/core/session/kept-work';
import { OutletChoice } from '#app/core/session/outlet-choice';

/** Another tab may have chosen the outlet for all of them. Whoever comes back to this one hears of it. */
export function tellOutletOfOtherTab(): void {
  const alertService = inject(AlertService);
  // Another user may have signed in while this tab was away at a payment provider.
  const outletOfTab = keptWork<string>(StorageKey.outletOfTab);
  const outletChoice = inject(OutletChoice);
  const outletNames = inject(OutletNames);
  const translateService = inject(TranslateService);
  const outlet = inject(Store).selectSignal(selectContactOutlet);

  effect(() => {
    const { id, name } = outlet() ?? {};
    // Another device may have turned the server, and this page with it, to an outlet of its own.
    if (!id || id !== outletChoice.ownId) return;
    const last = outletOfTab.find();
    outletOfTab.keep(id);
    if (last === null || last === id) return;
    untracked(() => {
      const values = { outlet: outletNames.nameOf(id, name) };
      alertService.success(translateService.instant('layout.outlet-of-other-tab', values) as string);
    });
  });
}
