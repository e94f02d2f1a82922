import { AuthGuard, ConfiguredPageGuard, signedInGuards } from '#app/core/guards/guards';
import { notBuilt } from '#app/general-pages/index';

export const accountViewPageRoutes = notBuilt(AuthGuard, ConfiguredPageGuard);
export const openInvoicesRoutes = notBuilt(...signedInGuards);
export const billingDocumentRoutes = notBuilt(...signedInGuards);
export const parentAccountManagementRoutes = notBuilt(...signedInGuards);
