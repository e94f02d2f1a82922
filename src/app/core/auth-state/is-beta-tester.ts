import type { CurrentUser } from '#app/api/security/types';

/** Whether the user, the user's outlet or contact belongs to the group that the settings name for beta testing. */
export const isBetaTester = (user: CurrentUser, group?: string): boolean =>
  [user, user.outlet, user.contact].some((member) => member?.userGroups?.includes(group || 'BETATESTERS'));
