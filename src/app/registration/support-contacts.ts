import { inject, Signal } from '@angular/core';
import { createSelector, Store } from '@ngrx/store';
import { selectSupport } from '#app/core/settings/selectors';

const selectContacts = createSelector(selectSupport, (support) => ({
  email: support.contactSupportEmail,
  phoneNumber: support.contactSupportPhone,
}));

/** Whom to ask, under the names that the texts of these pages have for it. */
export const supportContacts = (): Signal<{ email?: string; phoneNumber?: string }> =>
  inject(Store).selectSignal(selectContacts);
