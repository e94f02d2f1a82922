import {
  type Contact,
  type CurrentUser,
  type Outlet,
  type TokenRefusal,
  UserType,
} from '#app/api/security/types';

export interface Account {
  user: CurrentUser;
  password: string;
  /** None of them may come back. */
  earlierPasswords: string[];
  homePageUrl: string;
  /** May sign in as somebody else. */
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

const demoPassword = 'Passw0rd!';

/** Later than any legal document, or its acceptance dialog would cover every page. */
const accepted = '2030-01-01T00:00:00Z';

const outlets: Outlet[] = [
  {
    id: 'out-1',
    outerId: 'SEM-1001',
    semId: '1001',
    name: 'Bar One',
    addresses: [{ line1: 'Main Street 1' }],
    ruvRepresentativeName: 'Ann Miller',
    ruvRepresentativePhoneNumber: '+420777300400',
    isCashCreditTerms: false,
    isLoyaltyDisabled: false,
    userGroups: [],
  },
  {
    id: 'out-2',
    outerId: 'SEM-1002',
    semId: '1002',
    name: 'Bar Two',
    addresses: [{ line1: 'Side Street 2' }],
    isCashCreditTerms: false,
    isLoyaltyDisabled: false,
    userGroups: [],
  },
];

/** Orders so often that its list has three pages. */
const busyOutlet: Outlet = {
  id: 'out-3',
  outerId: 'SEM-1003',
  semId: '1003',
  name: 'Grand Hall',
  addresses: [{ line1: 'Market Square 3' }],
  isCashCreditTerms: false,
  isLoyaltyDisabled: false,
  userGroups: [],
};

const blockedOutlets = outlets.slice(0, 1).map((outlet) => ({ ...outlet, isBlocked: true }));

function account(userName: string, userType: UserType, own: Outlet[], contact: Contact = {}): Account {
  const [outlet] = own;
  return {
    password: demoPassword,
    earlierPasswords: [demoPassword],
    homePageUrl: '/',
    user: {
      id: `u-${userName}`,
      userName,
      userType,
      contactId: `c-${userName}`,
      firstName: 'Eva',
      lastName: 'Malá',
      isPopPilotUser: false,
      kavPermissions: ['kav-customers:order:create', 'kav-customers:pricing:read', 'kav-open-item:access'],
      email: `${userName}@example.test`,
      outlet,
      organization: {
        name: 'Demo Organisation',
        creditTerms: '14 days',
        paymentMethod: 'Direct debit',
        creditAmount: 500_000,
        outstandingAmount: -700_000,
      },
      contact: {
        isMigratedUser: false,
        isTutorialHide: true,
        isRewardTermsAccepted: true,
        organization: { name: 'Demo Organisation', isCashCreditTerms: false },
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

const customer = (userName: string, more: Partial<Account> = {}): Account => ({
  ...account(userName, UserType.Customer, outlets.slice(0, 1)),
  ...more,
});

/** Somebody who has just registered. */
export const newCustomer = (userName: string, password: string, phone: string): Account => {
  const created = customer(userName.toLowerCase(), { password, earlierPasswords: [password] });
  created.user.phones = [phone];
  return created;
};

/** One for each way in which a sign-in can fail. */
const refusedAccounts: Account[] = [
  customer('locked-seconds', { refusal: { error: 'access_denied', lockOutInterval: '00:00:45' } }),
  customer('locked-minutes', { refusal: { error: 'access_denied', lockOutInterval: '00:05:00' } }),
  customer('locked-hour', { refusal: { error: 'access_denied', lockOutInterval: '01:00:00' } }),
  customer('no-outlets', { refusal: { error: 'no_active_outlets' } }),
  customer('password-expired', { refusal: { error: 'password_expired' } }),
  customer('not-activated', { refusal: { error: 'invalid_client' } }),
  customer('child-contact', {
    refusal: {
      error: 'access_denied',
      description: 'activate_child_account',
      userId: 'u-child-contact',
      token: 'activate-child-contact',
    },
  }),
  customer('no-phone'),
  customer('no-code', { codeRefusal: 'cannot_send_otp' }),
  customer('code-too-early', { codeRefusal: 'resend_token_not_enough_time' }),
  // Signs in, but no page of theirs can be shown.
  customer('nostore'),
];

/** Where their codes can go, unless to a phone and an address made of the user name. */
const contacts: Partial<Record<string, Pick<CurrentUser, 'email' | 'phones'>>> = {
  'no-phone': { email: 'no-phone@example.test', phones: [] },
  anna: { email: 'anna.novak@example.test', phones: ['+420123456789'] },
  bert: { phones: ['+420123456780'] },
  cleo: { phones: [] },
};

export const seedAccounts = (): AccountsState => {
  const pilot = customer('customer-pilot');
  pilot.user.isPopPilotUser = true;
  const accounts = [
    account('customer', UserType.Customer, outlets, { canRegisterOutlets: true }),
    customer('customer-one'),
    account('distributor', UserType.Distributor, []),
    account('sub-distributor', UserType.SubDistributor, outlets.slice(0, 1)),
    account('opco-distributor', UserType.OpcoDistributor, []),
    account('sales-rep', UserType.SalesRepresentative, [busyOutlet, ...outlets]),
    account('van-sales', UserType.VanSalesMan, [busyOutlet, ...outlets]),
    account('migrated', UserType.Customer, outlets.slice(0, 1), { isMigratedUser: true }),
    { ...account('administrator', UserType.OpcoDistributor, []), isAdministrator: true },
    account('customer-blocked', UserType.Customer, blockedOutlets),
    ...refusedAccounts,
    pilot,
    account('customer-busy', UserType.Customer, [busyOutlet, ...outlets]),
    account('parent', UserType.Customer, outlets.slice(0, 1), { isParentContact: true }),
    customer('anna'),
    customer('bert'),
    customer('cleo'),
    customer('dora', { refusal: { error: 'invalid_client' }, earlierPasswords: [] }),
  ];
  accounts.forEach(({ user }, index) => {
    const { email, phones } = contacts[user.userName] ?? {
      email: user.email,
      phones: [`+420777${123456 + index}`],
    };
    Object.assign(user, { email, phones });
  });
  return { accounts };
};

export const accountOf = (state: AccountsState, userName: string | undefined): Account | undefined =>
  state.accounts.find(({ user }) => user.userName === userName?.toLowerCase());

export const accountOfUser = (state: AccountsState, userId: string): Account | undefined =>
  state.accounts.find(({ user }) => user.id === userId);

export const accountOfPhone = (state: AccountsState, phone: string): Account | undefined =>
  state.accounts.find(({ user }) => user.phones?.includes(phone));
