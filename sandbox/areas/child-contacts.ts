/*
 * Lists, adds and deletes the contacts that a parent contact looks after. Each handler goes
 * through the same check, which refuses with 403 or hands out the list kept in the state.
 */
import { childContactOperations } from '#app/api/child-contacts/operations';
import type { ChildContact } from '#app/api/child-contacts/types';
import { type ApiRequest, type ApiRoute, on, Refusal } from '../routes.ts';

/**
 * Makes the email required, as saving compares it with those of the others.
 */
interface KnownContact extends ChildContact {
  email: string;
}

export interface ChildContactsState {
  childContacts: KnownContact[];
}

export const seedChildContacts = (): ChildContactsState => ({
  childContacts: [
    {
      id: 'child-1',
      firstName: 'Eva',
      lastName: 'Novak',
      phones: ['+420777111222'],
      email: 'eva@example.test',
    },
    { id: 'child-2', firstName: 'Tom', lastName: '', phones: [], email: 'tom@example.test' },
  ],
});

/** Only who looks after the accounts of others may see and change them. */
function contactsFor({ account, state }: ApiRequest<unknown>): KnownContact[] {
  if (!account.user.contact?.isParentContact) throw new Refusal(403);
  return state.childContacts;
}

export const childContactRoutes: ApiRoute[] = [
  on(childContactOperations.getChildContacts, (request) => {
    // Searches first and last name joined by a space, so 'va no' finds Eva Novak. Without a
    // keyword everybody is found.
    const keyword = request.query.get('keyword')?.toLowerCase() ?? '';
    return {
      childContacts: contactsFor(request).filter(({ firstName, lastName }) =>
        `${firstName} ${lastName}`.toLowerCase().includes(keyword),
      ),
    };
  }),
  on(childContactOperations.save, (request) => {
    // This is the list in the state itself, so the push below is what stores the contact. Both
    // checks for duplicates have to come before it.
    const contacts = contactsFor(request);
    const { email, firstName, lastName, phone } = request.body;
    if (phone && contacts.some(({ phones }) => phones?.includes(phone))) {
      throw new Refusal(400, 'Phone number is already registered.');
    }
    if (email && contacts.some((contact) => contact.email === email)) {
      throw new Refusal(400, 'Email is already registered.');
    }
    const id = `child-${Date.now()}`;
    contacts.push({ id, firstName, lastName, phones: phone ? [phone] : [], email });
    return id;
  }),
  on(childContactOperations.delete, (request) => {
    // Called for its refusal only; without it anyone could delete. An id that nobody has deletes
    // nothing and gets the same answer.
    contactsFor(request);
    const { state } = request;
    state.childContacts = state.childContacts.filter(({ id }) => id !== request.path['contactId']);
    return {};
  }),
];
