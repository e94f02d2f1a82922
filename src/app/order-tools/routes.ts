import { notBuiltRoutes } from '#app/core/pages/not-built/not-built';

export const massOrderUploadRoutes = notBuiltRoutes;
export const orderTemplateRoutes = notBuiltRoutes;
export const orderSuggestionsRoutes = notBuiltRoutes;
