import { createAction } from '@ngrx/store';
import type { ChildContactSearchCriteria, ChildContactsSearchResult } from '#app/api/child-contacts/types';
import type { CurrentUser, CurrentUserReply, GrantType } from '#app/api/security/types';
import { withPayload } from '#app/core/store/operators';

/** Somebody has pressed the button of the sign-in page, whatever its fields hold. */
export const signInFormSent = createAction('SIGN_IN_FORM_SENT');
export const signInBegun = createAction('SIGN_IN_BEGUN');
/** The tokens have come, and the user is about to be loaded. */
export const signInAccepted = createAction('SIGN_IN_ACCEPTED', withPayload<GrantType>);
export const signInRefused = createAction('SIGN_IN_REFUSED');
export const authUserLoginSuccess = createAction('AUTH_USER_LOGIN_SUCCESS', withPayload<CurrentUserReply>);
export const authUserEdit = createAction('AUTH_USER_EDIT', withPayload<CurrentUser>);
/** Empties the store. Whoever keeps a connection or a timer for the user ends it now. */
export const authUserLogout = createAction('AUTH_USER_LOGOUT');
export const authUserLoadedPage = createAction('AUTH_USER_LOADED_PAGE', withPayload<string>);
export const authUserGetChildContacts = createAction(
  'AUTH_USER_GET_CHILD_CONTACTS',
  withPayload<ChildContactSearchCriteria>,
);
export const authUserGetChildContactsError = createAction('AUTH_USER_GET_CHILD_CONTACTS_ERROR');
export const authUserGetChildContactsSuccess = createAction(
  'AUTH_USER_GET_CHILD_CONTACTS_SUCCESS',
  withPayload<ChildContactsSearchResult>,
);
export const authUserUpdateTutorialhideFlag = createAction(
  'AUTH_USER_UPDATE_TUTORIALHIDE_FLAG',
  withPayload<boolean>,
);
