import { notBuiltRoutes } from '#app/core/pages/not-built/not-built';

export const accountViewPageRoutes = notBuiltRoutes;
export const openInvoicesRoutes = notBuiltRoutes;
export const billingDocumentRoutes = notBuiltRoutes;
export const parentAccountManagementRoutes = notBuiltRoutes;
