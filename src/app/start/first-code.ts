/**
 * Fetches what every page of a signed-in user is made of, before one is asked for. What does not arrive is asked
 * for again by those who need it, who also tell the user.
 */
export function fetchSignedInCode(): void {
  void Promise.allSettled([
    import('../app.features'),
    import('../layout/frame/layout'),
    import('./user-loads'),
    import('#app/core/language/date-locales'),
  ]);
}
