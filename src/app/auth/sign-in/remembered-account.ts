import { Service } from '@angular/core';

export interface Credentials {
  userName: string;
  password: string;
}

/** What the sign-in form is filled with at the next visit. */
@Service()
export class RememberedAccount {
  async restore(): Promise<Credentials | null> {
    return null;
  }

  /** Only for credentials that the server has accepted. Without any, the last ones are forgotten. */
  async remember(credentials: Credentials | null): Promise<void> {
    void credentials;
  }
}
