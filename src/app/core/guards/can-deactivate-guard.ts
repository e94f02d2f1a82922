import { CanDeactivateFn, GuardResult, MaybeAsync } from '@angular/router';

/** Implemented by a page that wants a say in whether it may be left. */
export interface CanComponentDeactivate {
  canDeactivate(currentUrl: string, nextUrl: string): MaybeAsync<GuardResult>;
}

export const CanDeactivateGuard: CanDeactivateFn<Partial<CanComponentDeactivate> | null> = (
  page,
  _,
  current,
  next,
) => page?.canDeactivate?.(current.url, next.url) ?? true;
