/*
 * Registers outlets, either straight from a form or in two steps. The forms all end in register,
 * which refuses an outlet number that is already taken and otherwise records it. The simplified
 * way first stores a request and later checks the confirmation against it before calling register.
 * Refusals a user can act on come back as results with a translated text, while malformed requests
 * throw a 400.
 */
import { outletRegistrationOperations } from '#app/api/registration/operations';
import type {
  OutletRegistrationResult,
  RegistrationForm,
  SimplifiedOutletConfirmation,
} from '#app/api/registration/types';
import type { Text } from '../languages/texts.ts';
import { type ApiRoute, on, onPublic, Refusal } from '../routes.ts';
import { newCustomerRoutes } from '../security/new-customers.ts';
import type { State } from '../state.ts';
import { unregisteredOutlets } from './outlets.ts';
import { sayTo } from './settings.ts';

export interface RegistrationState {
  /** The numbers under which owners know their outlets. */
  registeredOutlets: string[];
  /** Requests whose owners have still to open the link in their message. */
  outletRequests: SimplifiedOutletConfirmation[];
}

export const seedRegistration = (): RegistrationState => ({
  registeredOutlets: ['1001', '1002', '1003'],
  outletRequests: [{ id: 'r1', tin: '1234567890', outletExternalId: '10001' }],
});

const lastAttempt = 3;
/**
 * One object shared by all successful replies, so it must not be changed by whoever receives it.
 */
const done: OutletRegistrationResult = { isSuccess: true, errors: {} };
/**
 * The text is filed under its code in errors. With no account passed to sayTo, it is in the first
 * language on offer.
 */
const refused = (state: State, code: string, text: Text): OutletRegistrationResult => ({
  isSuccess: false,
  errors: { [code]: sayTo({ state })(text) },
});

export const registrationRoutes: ApiRoute[] = [
  ...newCustomerRoutes,
  onPublic(outletRegistrationOperations.createAnonymousUserRequest, ({ state, body }) => {
    const { acceptTerms, SemId } = body as RegistrationForm;
    // Where the sales team knows outlets by one number, the form asks for nothing else.
    if (!acceptTerms && !SemId) throw new Refusal(400);
    return register(state, body);
  }),
  on(outletRegistrationOperations.createGroupAccountRequest, ({ state, body }) => register(state, body)),
  on(outletRegistrationOperations.createSalesRepresentativeRequest, ({ state, body }) =>
    register(state, body),
  ),
  onPublic(outletRegistrationOperations.createSimplifiedRegistrationRequest, ({ state, body }) => {
    const { tin, outletExternalId, attemptNumber } = body;
    // The attempt number comes from the request and is not counted here. At 3 or more the refusal
    // says that it was the last attempt; at 2 it does not.
    if (!unregisteredOutlets[outletExternalId]) {
      return {
        ...refused(state, 'outlet-unknown', 'There is no outlet with these numbers.'),
        isLastAttempt: attemptNumber >= lastAttempt,
      };
    }
    // The seed holds r1, so the first new request becomes r2. Ids follow the length of the list,
    // which works as long as entries are not removed.
    state.outletRequests.push({ id: `r${state.outletRequests.length + 1}`, tin, outletExternalId });
    return done;
  }),
  onPublic(outletRegistrationOperations.confirmSimplifiedRegistrationRequest, ({ state, body }) => {
    const { id, tin, outletExternalId } = body;
    // All three values must belong to the same stored request. The request stays in the list
    // afterwards, so confirming it again gets as far as register and is refused there because the
    // outlet exists.
    const isRequested = state.outletRequests.some(
      (request) => request.id === id && request.tin === tin && request.outletExternalId === outletExternalId,
    );
    return isRequested
      ? register(state, { OutletExternalId: outletExternalId })
      : refused(state, 'request-unknown', 'These numbers belong to another request.');
  }),
];

/**
 * The form arrives untyped, so the outlet number is checked before use: anything but a string is a
 * 400. The number is recorded after the check for duplicates, so a refused registration leaves the
 * list as it was.
 */
function register(state: State, form: unknown): OutletRegistrationResult {
  const { OutletExternalId: id } = form as RegistrationForm;
  if (typeof id !== 'string') throw new Refusal(400);
  if (state.registeredOutlets.includes(id)) return refused(state, 'outlet-exists', 'The outlet exists.');
  state.registeredOutlets.push(id);
  return done;
}
