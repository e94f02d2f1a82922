import { computed, DOCUMENT, inject, Service, signal } from '@angular/core';

/**
 * Data or code without which the client cannot go on has not arrived. The root component says so
 * and offers another try, so that no page waits for ever.
 */
@Service()
export class LoadFailureService {
  private readonly location = inject(DOCUMENT).location;
  private readonly retries = signal<readonly (() => void)[]>([]);

  readonly hasFailed = computed(() => this.retries().length > 0);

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

  tryAgain(): void {
    const retries = this.retries();
    this.retries.set([]);
    for (const retry of retries) retry();
  }
}
