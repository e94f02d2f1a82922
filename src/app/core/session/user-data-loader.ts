/**
 * Loads a signed-in user's data and takes the user to the right page.
 * Areas ask for it here; the work is done in the start folder, which knows all of them.
 */
export abstract class UserDataLoader {
  /** With the stored token, at the start of the client; the page stays. */
  abstract loadUser(): Promise<void>;

  abstract loadAfterSignIn(): Promise<void>;

  /** The user has chosen another outlet, which the server knows already. A new page opens for it. */
  abstract loadOutlet(): Promise<void>;

  /** The client is online again. */
  abstract toOnline(): void;
}
