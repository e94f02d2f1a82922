import { securityOperations, securityTokensOperations } from '#app/api/security/operations';
import {
  type Contact,
  type CurrentUser,
  GrantType,
  type Outlet,
  type TokenRefusal,
  type TokenResponse,
  UserType,
} from '#app/api/security/types';
import { type ApiRoute, on, onPublic, Refusal } from '../routes.ts';

export interface Account {
  user: CurrentUser;
  password: string;
  homePageUrl: string;
}

export interface SecurityState {
  accounts: Account[];
  /** Token → user name. */
  accessTokens: Record<string, string>;
  refreshTokens: Record<string, string>;
  issuedTokens: number;
}

export const demoPassword = 'Passw0rd!';

/** Later than any legal document, or its acceptance dialog would cover every page. */
const accepted = '2030-01-01T00:00:00Z';

const outlets: Outlet[] = [
  {
    id: 'out-1',
    outerId: 'SEM-1001',
    name: 'Bar One',
    isCashCreditTerms: false,
    isLoyaltyDisabled: false,
    userGroups: [],
  },
  {
    id: 'out-2',
    outerId: 'SEM-1002',
    name: 'Bar Two',
    isCashCreditTerms: false,
    isLoyaltyDisabled: false,
    userGroups: [],
  },
];

function account(userName: string, userType: UserType, own: Outlet[], contact: Contact = {}): Account {
  const [outlet] = own;
  return {
    password: demoPassword,
    homePageUrl: '/',
    user: {
      id: `u-${userName}`,
      userName,
      userType,
      contactId: `c-${userName}`,
      isPopPilotUser: false,
      kavPermissions: ['kav-customers:order:create', 'kav-customers:pricing:read'],
      phones: ['+420777123456'],
      email: `${userName}@example.test`,
      outlet,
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

export const seedSecurity = (): SecurityState => ({
  accounts: [
    account('customer', UserType.Customer, outlets),
    account('customer-one', UserType.Customer, outlets.slice(0, 1)),
    account('distributor', UserType.Distributor, []),
    account('sub-distributor', UserType.SubDistributor, outlets.slice(0, 1)),
    account('opco-distributor', UserType.OpcoDistributor, []),
    account('sales-rep', UserType.SalesRepresentative, []),
    account('van-sales', UserType.VanSalesMan, []),
    account('migrated', UserType.Customer, outlets.slice(0, 1), { isMigratedUser: true }),
  ],
  accessTokens: {},
  refreshTokens: {},
  issuedTokens: 0,
});

export const accountOf = (state: SecurityState, userName: string | undefined): Account | undefined =>
  state.accounts.find((candidate) => candidate.user.userName === userName);

/** Wrong credentials are refused with 400: a 401 would make the client renew its token. */
const refuse = (refusal: TokenRefusal): never => {
  throw new Refusal(400, refusal);
};

function issueTokens(state: SecurityState, userName: string): TokenResponse {
  const number = ++state.issuedTokens;
  const tokens = { access_token: `at-${number}`, refresh_token: `rt-${number}`, expires_in: 3600 };
  state.accessTokens[tokens.access_token] = userName;
  state.refreshTokens[tokens.refresh_token] = userName;
  return tokens;
}

type Grant = (state: SecurityState, form: URLSearchParams) => TokenResponse;

const grants: Partial<Record<GrantType, Grant>> = {
  [GrantType.Password]: (state, form) => {
    const found = accountOf(state, form.get('username') ?? '');
    if (!found) return refuse({ error: 'unknown_user' });
    if (found.password !== form.get('password')) {
      return refuse({ error: 'invalid_grant', remainingLoginAttempts: 2, defaultLockOutTime: '00:15:00' });
    }
    return issueTokens(state, found.user.userName);
  },
  [GrantType.RefreshToken]: (state, form) => {
    const userName = state.refreshTokens[form.get('refresh_token') ?? ''];
    return userName ? issueTokens(state, userName) : refuse({ error: 'invalid_grant' });
  },
};

export const securityRoutes: ApiRoute[] = [
  onPublic(securityTokensOperations.generateTokens, ({ state, body }) => {
    const form = new URLSearchParams(String(body ?? ''));
    const grant = grants[form.get('grant_type') as GrantType];
    return grant ? grant(state, form) : refuse({ error: 'unsupported_grant_type' });
  }),
  on(securityOperations.getCurrentUser, ({ account }) => ({
    user: account.user,
    homePageUrl: account.homePageUrl,
  })),
  on(securityOperations.getCurrentUserName, ({ account }) => ({ userId: account.user.userName })),
  on(securityOperations.signOut, ({ state, account, headers }) => {
    delete state.accessTokens[String(headers['authorization']).replace('Bearer ', '')];
    for (const [token, userName] of Object.entries(state.refreshTokens)) {
      if (userName === account.user.userName) delete state.refreshTokens[token];
    }
    return {};
  }),
];
