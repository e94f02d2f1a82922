/*
 * Saves a message in sessionStorage when a logout passes hasRunOut, and hands back one saved
 * earlier if the same user returns. It has to be called in an injection context, as it injects
 * Actions and stops listening with its caller.
 */
import { inject } from '@angular/core';
import { takeUntilDestroyed } from '@angular/core/rxjs-interop';
import { Actions, ofType } from '@ngrx/effects';
import { filter } from 'rxjs';
import { authUserLogout } from '#app/core/auth-state/actions';
import { StorageKey } from '#app/core/config/storage-key';
import { hasRunOut } from '#app/core/session/run-out';

interface Message {
  subject: string;
  message: string | null;
}

const owner = () => localStorage.getItem(StorageKey.userId);

/** What somebody was writing when his session ran out waits in the tab for him, and for nobody else. */
export function keepMessage(read: () => Message): Message | null {
  inject(Actions)
    .pipe(ofType(authUserLogout), filter(hasRunOut), takeUntilDestroyed())
    .subscribe(() => {
      // Read at the moment of the logout, so it holds the latest text together with its owner.
      const kept = { ...read(), userId: owner() };
      if (kept.message) sessionStorage.setItem(StorageKey.unsentMessage, JSON.stringify(kept));
    });
  const kept = JSON.parse(sessionStorage.getItem(StorageKey.unsentMessage) ?? 'null') as
    (Message & { userId: string | null }) | null;
  // Removed before the owner is compared, so another user's message is dropped for good.
  sessionStorage.removeItem(StorageKey.unsentMessage);
  return kept && kept.userId === owner() ? kept : null;
}
