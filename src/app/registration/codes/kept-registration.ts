import { StorageKey } from '#app/core/config/storage-key';
import { readJson } from '#app/core/storage/storage-service';

/**
 * What was typed into a registration waits in the tab, without its passwords, until it has led to an account. People
 * read the message with the code in another app, and phones close the page meanwhile.
 */
export class KeptRegistration<Typed extends { codeEnd: number | null }> {
  constructor(private readonly flow: string) {}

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
