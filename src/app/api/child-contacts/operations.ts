/*
 * Declares as plain data the calls that list, add, remove and activate child contacts and set
 * their outlets. Each entry pairs the types of its reply and argument with a path and with what
 * goes into the query or body. A name in braces in a path stands for an id, given as a bare string
 * or as the field beside body.
 */
import { del, get, post } from '#app/api/operation';
import type { AccountReply } from '#app/api/security/types';
import type {
  ChildContactActivation,
  ChildContactOutlet,
  ChildContactSearchCriteria,
  ChildContactsSearchResult,
  NewChildContact,
} from './types';

const childContacts = '/storefrontapi/kav/child-contacts';

/**
 * delete and activateChildAccount share one path pattern; the verb and the kind of id tell them
 * apart.
 */
export const childContactOperations = {
  getChildContacts: get<ChildContactsSearchResult, ChildContactSearchCriteria>(childContacts, {
    query: ['take', 'skip', 'keyword'],
  }),
  /** For whoever has to know whether somebody has an account. */
  getChildContactsNow: get<ChildContactsSearchResult, ChildContactSearchCriteria>(childContacts, {
    query: ['take', 'skip'],
    isLive: true,
  }),
  save: post<string, NewChildContact>(childContacts, { body: true, reply: 'text' }),
  getChildContactOutlets: get<ChildContactOutlet[], string>(`${childContacts}/{contactId}/outlets`),
  updateChildContactOutlets: post<unknown, { contactId: string; body: ChildContactOutlet[] }>(
    `${childContacts}/{contactId}/outlets`,
    { body: true },
  ),
  delete: del<unknown, string>(`${childContacts}/{contactId}`),
  activate: post<AccountReply, ChildContactActivation>(`${childContacts}/activate`, { body: true }),
  activateChildAccount: get<unknown, string>(`${childContacts}/{requestId}`, { isLive: true }),
};
