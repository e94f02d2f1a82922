import { notBuiltRoutes } from '#app/core/pages/not-built/not-built';

export const profileRoutes = notBuiltRoutes;
export const feedbackRoutes = notBuiltRoutes;
export const privacyPolicyRoutes = notBuiltRoutes;
export const cookiePolicyRoutes = notBuiltRoutes;
