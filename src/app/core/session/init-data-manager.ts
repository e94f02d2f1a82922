import type { CurrentUser, Outlet } from '#app/api/security/types';

/**
 * Loads a signed-in user's data and takes the user to the right page.
 * Areas ask for it here; the work is done in the start folder, which knows all of them.
 */
export abstract class InitDataManagerService {
  /** After a sign-in, and at start when a token is stored. */
  abstract initWorker(navigate?: boolean, switchOutlet?: boolean): Promise<void>;

  /** The loads of one type of user; a sub-distributor switches between them. */
  abstract getCustomerData(): void;
  abstract getDistributorData(): void;

  /** The client is online again. */
  abstract toOnline(): void;

  /** The user has chosen another outlet, which the server knows already. */
  abstract cacheDelete(user: CurrentUser | null, outlet: Outlet): Promise<void>;
}
