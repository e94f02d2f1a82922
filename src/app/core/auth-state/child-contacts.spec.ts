/*
 * Runs the effect, the reducer and the selector together against a fake server, to show that a
 * failure and an empty result are treated differently.
 */
import { provideEffects } from '@ngrx/effects';
import type { CurrentUser } from '#app/api/security/types';
import { startStore } from '../../../testing/store-test-bed';
import { authUserGetChildContacts, authUserLoginSuccess } from './actions';
import { ChildContactsEffects } from './child-contacts-effects';
import { selectChildContactsSearchResult } from './selectors';

it('keeps the last list of child contacts when a later search fails', () => {
  const { store, http } = startStore(provideEffects(ChildContactsEffects));
  const found = store.selectSignal(selectChildContactsSearchResult);
  const search = () => {
    store.dispatch(authUserGetChildContacts({ take: 999, skip: 0 }));
    return http.expectOne('/storefrontapi/kav/child-contacts?take=999&skip=0');
  };
  // The reducer hangs the result on the user, so without one in the store the list would be
  // dropped and the selector would stay null.
  store.dispatch(authUserLoginSuccess({ user: { id: 'u-1' } as CurrentUser, homePageUrl: '/' }));
  const ann = { id: 'c-1', firstName: 'Ann', lastName: 'Dolan' };
  search().flush({ childContacts: [ann] });
  search().flush(null, { status: 503, statusText: 'Busy' });
  expect(found()?.childContacts).toEqual([ann]);
  // An empty list is a successful answer and replaces Ann, unlike the 503 before it.
  search().flush({ childContacts: [] });
  expect(found()?.childContacts).toEqual([]);
});
