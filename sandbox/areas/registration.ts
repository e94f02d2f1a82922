import { outletRegistrationOperations } from '#app/api/registration/operations';
import { type ApiRoute, onPublic } from '../routes.ts';
import { newCustomerRoutes } from '../security/new-customers.ts';

export const registrationRoutes: ApiRoute[] = [
  ...newCustomerRoutes,
  // The smallest valid replies.
  ...Object.values(outletRegistrationOperations).map((operation) =>
    onPublic(operation, () => ({ isSuccess: false, errors: {} })),
  ),
];
