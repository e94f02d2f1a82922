import { createAction } from '@ngrx/store';
import type { ChildContactSearchCriteria, ChildContactsSearchResult } from '#app/api/child-contacts/types';
import type { CurrentUser, CurrentUserReply } from '#app/api/security/types';

export const AuthActionType = {
  AUTH_USER_LOGIN_SUCCESS: 'AUTH_USER_LOGIN_SUCCESS',
  AUTH_USER_EDIT: 'AUTH_USER_EDIT',
  AUTH_USER_LOGOUT: 'AUTH_USER_LOGOUT',
  AUTH_USER_LOADED_PAGE: 'AUTH_USER_LOADED_PAGE',
  AUTH_USER_GET_CHILD_CONTACTS: 'AUTH_USER_GET_CHILD_CONTACTS',
  AUTH_USER_GET_CHILD_CONTACTS_SUCCESS: 'AUTH_USER_GET_CHILD_CONTACTS_SUCCESS',
  AUTH_USER_UPDATE_TUTORIALHIDE_FLAG: 'AUTH_USER_UPDATE_TUTORIALHIDE_FLAG',
} as const;

const Type = AuthActionType;

export const authUserLoginSuccess = createAction(
  Type.AUTH_USER_LOGIN_SUCCESS,
  (payload: CurrentUserReply) => ({ payload }),
);
export const authUserEdit = createAction(Type.AUTH_USER_EDIT, (payload: CurrentUser) => ({ payload }));
/** Empties the store. Whoever keeps a connection or a timer for the user ends it now. */
export const authUserLogout = createAction(Type.AUTH_USER_LOGOUT);
export const authUserLoadedPage = createAction(Type.AUTH_USER_LOADED_PAGE, (payload: string) => ({
  payload,
}));
export const authUserGetChildContacts = createAction(
  Type.AUTH_USER_GET_CHILD_CONTACTS,
  (payload: ChildContactSearchCriteria) => ({ payload }),
);
export const authUserGetChildContactsSuccess = createAction(
  Type.AUTH_USER_GET_CHILD_CONTACTS_SUCCESS,
  (payload: ChildContactsSearchResult) => ({ payload }),
);
export const authUserUpdateTutorialhideFlag = createAction(
  Type.AUTH_USER_UPDATE_TUTORIALHIDE_FLAG,
  (payload: boolean) => ({ payload }),
);
