/*
 * Seeds the demo accounts and finds them again by user name, user id or phone. `seedAccounts`
 * makes three outlets from the country's data, lets `writeAccount` build a full account around a
 * selection of them, lays the sign-in failures on top and finally replaces the contacts.
 * `newCustomer` uses the same builder for a registration, but leaves it to the caller to add the
 * result to the state. The lookups return the stored object itself, so a change to it is a change
 * to the state.
 */
import {
  type Contact,
  type CurrentUser,
  type Outlet,
  type TokenRefusal,
  UserType,
} from '#app/api/security/types';
import { sayTo } from '../areas/settings.ts';
import { priceIn } from '../countries/country.ts';
import type { Place } from '../countries/place.ts';
import type { State } from '../state.ts';

export interface Account {
  user: CurrentUser;
  password: string;
  /** Passwords that may not come back. */
  earlierPasswords: string[];
  homePageUrl: string;
  /** An administrator may sign in as somebody else. */
  isAdministrator?: boolean;
  wrongPasswords?: number;
  /** Why the right password does not help either. A new password removes it. */
  refusal?: TokenRefusal;
  /** Why no code can be sent. */
  codeRefusal?: string;
}

export interface AccountsState {
  accounts: Account[];
}

/**
 * `writeAccount` also lists this as an earlier password, so a reset back to it is refused. Only
 * dora is seeded with an empty list and may choose it.
 */
const demoPassword = 'Passw0rd!';

/** No legal document is newer, or its acceptance dialog would cover every page. */
const accepted = '2030-01-01T00:00:00Z';

/** The outlets of the demo customers. The last one orders so often that its list has three pages. */
function seedOutlets({ country, phone, say }: Place): [Outlet, Outlet, Outlet] {
  // The ids count from the index: 0 gives `out-1`, `SEM-1001` and `1001`. Only that first outlet
  // names a sales representative, because spreading `false` adds nothing for the others.
  const outletAt = (index: 0 | 1 | 2): Outlet => {
    const [name, line1] = country.shops[index];
    return {
      id: `out-${index + 1}`,
      outerId: `SEM-${index + 1001}`,
      semId: String(index + 1001),
      name,
      addresses: [{ line1, line2: say('Courtyard'), city: country.city, phone: phone('777300500') }],
      ...(index === 0 && {
        ruvRepresentativeName: country.salesRepresentative,
        ruvRepresentativePhoneNumber: phone('777300400'),
      }),
      isCashCreditTerms: false,
      isLoyaltyDisabled: false,
      userGroups: [],
    };
  };
  return [outletAt(0), outletAt(1), outletAt(2)];
}

/**
 * Builds new user and contact objects on every call, but keeps the `own` array as it was passed.
 * `contact` is spread last and so overrides the defaults, as `isMigratedUser` does for the
 * migrated account.
 */
function writeAccount(
  { country, say }: Pick<Place, 'country' | 'say'>,
  userName: string,
  userType: UserType,
  own: Outlet[],
  contact: Contact = {},
): Account {
  // The first outlet becomes the current one, so the order of `own` matters. For distributors the
  // list is empty and the outlet stays undefined.
  const [outlet] = own;
  const [firstName, lastName] = country.owner;
  return {
    password: demoPassword,
    earlierPasswords: [demoPassword],
    homePageUrl: '/',
    user: {
      id: `u-${userName}`,
      userName,
      userType,
      contactId: `c-${userName}`,
      firstName,
      lastName,
      isPopPilotUser: false,
      kavPermissions: ['kav-customers:order:create', 'kav-customers:pricing:read', 'kav-open-item:access'],
      email: `${userName}@example.test`,
      outlet,
      organization: {
        name: say('Demo Organisation'),
        creditTerms: say('{} days', 14),
        paymentMethod: say('Direct debit'),
        creditAmount: priceIn(country, 500_000),
        outstandingAmount: priceIn(country, -700_000),
      },
      contact: {
        isMigratedUser: false,
        isTutorialHide: true,
        isRewardTermsAccepted: true,
        organization: { name: say('Demo Organisation'), isCashCreditTerms: false },
        termsAndConditionsAcceptedDate: accepted,
        privacyPolicyAcceptedDate: accepted,
        ageConfirmationAcceptedDate: accepted,
        outlet,
        outlets: own,
        ...contact,
      },
    },
  };
}

/** Somebody who has just registered. */
export function newCustomer(state: State, userName: string, password: string, phone: string): Account {
  // The newcomer gets the same outlet array as customer-one, not a copy. Without that account the
  // list is empty.
  const outlets = accountOf(state, 'customer-one')?.user.contact?.outlets ?? [];
  const place = { country: state.country, say: sayTo({ state }) };
  // The name must be stored in lower case, because `accountOf` lowers only the name it is asked
  // for. A stored `Eva` would not be found.
  const created = writeAccount(place, userName.toLowerCase(), UserType.Customer, outlets);
  created.user.phones = [phone];
  // Replaces the demo password in both places, so the password chosen at registration is the one
  // that cannot be reused later.
  return { ...created, password, earlierPasswords: [password] };
}

/** An account for each way in which a sign-in can fail. */
const refused: Record<string, Partial<Account>> = {
  'locked-seconds': { refusal: { error: 'access_denied', lockOutInterval: '00:00:45' } },
  'locked-minutes': { refusal: { error: 'access_denied', lockOutInterval: '00:05:00' } },
  'locked-hour': { refusal: { error: 'access_denied', lockOutInterval: '01:00:00' } },
  'no-outlets': { refusal: { error: 'no_active_outlets' } },
  'password-expired': { refusal: { error: 'password_expired' } },
  'not-activated': { refusal: { error: 'invalid_client' } },
  'child-contact': {
    refusal: {
      error: 'access_denied',
      description: 'activate_child_account',
      userId: 'u-child-contact',
      token: 'activate-child-contact',
    },
  },
  'no-phone': {},
  'no-code': { codeRefusal: 'cannot_send_otp' },
  'code-too-early': { codeRefusal: 'resend_token_not_enough_time' },
  // This user signs in, but no page can be shown to him.
  nostore: {},
};

/** Where an account's codes can go, unless to a phone and an address made of the user name. */
const contacts: Partial<Record<string, { email?: string; phone?: string }>> = {
  'no-phone': { email: 'no-phone@example.test' },
  anna: { email: 'anna.novak@example.test', phone: '123456789' },
  bert: { phone: '123456780' },
  cleo: {},
};

export const seedAccounts = (place: Place): AccountsState => {
  const { phone } = place;
  const [first, second, busy] = seedOutlets(place);
  // Accounts with the same selection share one array and its outlets. An outlet that differs for
  // one account has to be a copy, as the blocked one is.
  const [one, two, three] = [[first], [first, second], [busy, first, second]];
  const account = (userName: string, userType: UserType, own: Outlet[], contact?: Contact) =>
    writeAccount(place, userName, userType, own, contact);
  // `more` is merged at the top level of the account, beside `user`. That suits `refusal` and
  // `codeRefusal`; a field of the user has to be set afterwards, as for the pilot.
  const customer = (userName: string, more: Partial<Account> = {}): Account => ({
    ...account(userName, UserType.Customer, one),
    ...more,
  });
  const pilot = customer('customer-pilot');
  pilot.user.isPopPilotUser = true;
  const accounts = [
    account('customer', UserType.Customer, two, { canRegisterOutlets: true }),
    customer('customer-one'),
    account('distributor', UserType.Distributor, []),
    account('sub-distributor', UserType.SubDistributor, one),
    account('opco-distributor', UserType.OpcoDistributor, []),
    account('sales-rep', UserType.SalesRepresentative, three),
    account('van-sales', UserType.VanSalesMan, three),
    account('migrated', UserType.Customer, one, { isMigratedUser: true }),
    { ...account('administrator', UserType.OpcoDistributor, []), isAdministrator: true },
    account('customer-blocked', UserType.Customer, [{ ...first, isBlocked: true }]),
    ...Object.entries(refused).map(([userName, more]) => customer(userName, more)),
    pilot,
    account('customer-busy', UserType.Customer, three),
    account('parent', UserType.Customer, one, { isParentContact: true }),
    customer('anna'),
    customer('bert'),
    customer('cleo'),
    customer('dora', { refusal: { error: 'invalid_client' }, earlierPasswords: [] }),
  ];
  accounts.forEach(({ user }, index) => {
    // An entry in `contacts` replaces both values, even when it is empty: cleo ends up with
    // neither email nor phone, and bert without an email. All others get a number from their
    // position, 777123456 for the first account, so inserting an account shifts the generated
    // numbers after it.
    const contact = contacts[user.userName] ?? { email: user.email, phone: `777${123456 + index}` };
    user.email = contact.email;
    user.phones = contact.phone ? [phone(contact.phone)] : [];
  });
  return { accounts };
};

/**
 * Ignores the case of the name asked for, and finds nothing when it is undefined.
 */
export const accountOf = (state: AccountsState, userName: string | undefined): Account | undefined =>
  state.accounts.find(({ user }) => user.userName === userName?.toLowerCase());

export const accountOfUser = (state: AccountsState, userId: string): Account | undefined =>
  state.accounts.find(({ user }) => user.id === userId);

/**
 * Compares whole strings, so the number must be written just as the account holds it. Accounts
 * without phones are passed over.
 */
export const accountOfPhone = (state: AccountsState, phone: string): Account | undefined =>
  state.accounts.find(({ user }) => user.phones?.includes(phone));
