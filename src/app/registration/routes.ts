import { notBuiltRoutes } from '#app/core/pages/not-built/not-built';

export const authAccountRoutes = notBuiltRoutes;
export const selfRegistrationRoutes = notBuiltRoutes;
export const createAccountRoutes = notBuiltRoutes;
export const customerSelfRegistrationRoutes = notBuiltRoutes;
export const childAccountActivatedRoutes = notBuiltRoutes;
export const childAccountActivationEmailRoutes = notBuiltRoutes;
