import { computed, DOCUMENT, inject, Service, signal } from '@angular/core';

/** Younger pages are of the release that the server has. */
const timeForRelease = 60_000;

/**
 * Data or code without which the client cannot go on has not arrived. The root component says so
 * and offers another try, so that no page waits for ever.
 */
@Service()
export class LoadFailureService {
  private readonly location = inject(DOCUMENT).location;
  private readonly retries = signal<readonly (() => void)[]>([]);

  private readonly isTryingAlone = signal(false);
  private standsSince = Infinity;

  readonly hasFailed = computed(() => this.retries().length > 0 && !this.isTryingAlone());

  offerRetry(retry: () => void): void {
    this.retries.update((others) => [...others, retry]);
  }

  /**
   * For code: browsers don't ask again for a script that has failed, except on a new page.
   * It goes first, for the last one to navigate wins, and that should be whoever knows the page asked for.
   */
  offerReload(): void {
    this.retries.update((others) => [() => this.location.reload(), ...others]);
  }

  withdraw(retry: () => void): void {
    this.retries.update((retries) => retries.filter((other) => other !== retry));
  }

  /** There is a page to see. */
  notePage(): void {
    this.standsSince = performance.now();
  }

  /**
   * For a new page, on which nobody has begun anything: a release may have taken its code from the server while the
   * page before it stood open. Where the server answers, the retry needs no press. A first page that fails was only
   * slow, and would load for ever.
   */
  async tryAlone(): Promise<void> {
    if (performance.now() - this.standsSince < timeForRelease) return;
    this.isTryingAlone.set(true);
    // The background worker would answer also without a network.
    const request = fetch('/?ngsw-bypass', { method: 'HEAD', signal: AbortSignal.timeout(5000) });
    const hasAnswered = await request.then(
      ({ ok }) => ok,
      () => false,
    );
    if (hasAnswered) this.tryAgain();
    this.isTryingAlone.set(false);
  }

  tryAgain(): void {
    const retries = this.retries();
    this.retries.set([]);
    for (const retry of retries) retry();
  }
}
