import {
  customerRegistrationOperations,
  outletRegistrationOperations,
} from '#app/api/registration/operations';
import { type ApiRoute, onPublic } from '../routes.ts';

/** The smallest valid replies. */
export const registrationRoutes: ApiRoute[] = [
  ...Object.values(customerRegistrationOperations).map((operation) =>
    onPublic(operation, () => ({ succeeded: false, errors: [] })),
  ),
  ...Object.values(outletRegistrationOperations).map((operation) =>
    onPublic(operation, () => ({ isSuccess: false, errors: {} })),
  ),
];
