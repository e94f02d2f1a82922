import { Service, signal } from '@angular/core';

/** Why the server let a user in but gives him no work; the sign-in page shows it. */
@Service()
export class SignInRefusal {
  readonly reason = signal<string | null>(null);
}
