import { inject } from '@angular/core';
import { Router } from '@angular/router';
import { StorageKey } from '#app/core/config/storage-key';
import { readJson } from '#app/core/storage/storage-service';

/**
 * What was typed into a registration waits in the tab, without its passwords, until it has led to an account. People
 * read the message with the code in another app, and phones close the page meanwhile. It is made while a page opens.
 */
export class KeptRegistration<Typed extends { codeEnd: number | null }> {
  constructor(private readonly flow: string) {
    const navigation = inject(Router).currentNavigation();
    const hasFollowedLink = navigation?.trigger === 'imperative' && navigation.previousNavigation !== null;
    // The next customer in this tab must not go on with the account of the last one.
    if (hasFollowedLink && (this.read()?.codeEnd ?? 0) <= Date.now()) this.forget();
  }

  /** Null where no code has been sent. */
  read(): Typed | null {
    const kept = readJson<Typed & { flow: string }>(StorageKey.registration, sessionStorage);
    return kept?.flow === this.flow ? kept : null;
  }

  keep(typed: Typed): void {
    sessionStorage.setItem(StorageKey.registration, JSON.stringify({ ...typed, flow: this.flow }));
  }

  /** Only a new one helps. */
  endCode(): void {
    const typed = this.read();
    if (typed) this.keep({ ...typed, codeEnd: null });
  }

  forget(): void {
    sessionStorage.removeItem(StorageKey.registration);
  }
}
