import { AnonymousOnlyGuard } from '#app/core/guards/guards';
import { notBuilt } from '#app/core/pages/not-built/not-built';

export const authAccountRoutes = notBuilt(AnonymousOnlyGuard);
export const selfRegistrationRoutes = notBuilt();
export const createAccountRoutes = notBuilt();
export const customerSelfRegistrationRoutes = notBuilt();
export const childAccountActivatedRoutes = notBuilt();
export const childAccountActivationEmailRoutes = notBuilt();
