import { Service, signal } from '@angular/core';

/** The server's own words for the reasons that it gives. */
export const refusalReasons = {
  noStore: 'Missing store mapping',
  noDepot: "Current user's store is not mapped to any fulfillment center.",
} as const;

/** Why the server let a user in but gives him no work; the sign-in page shows it. */
@Service()
export class SignInRefusal {
  readonly reason = signal<string | null>(null);
}
