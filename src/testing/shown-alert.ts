import { TestBed } from '@angular/core/testing';
import { AlertMessage, AlertService } from '#app/core/messages/alert-service';

/** What was said last of what still stands. */
export function shownAlert(): AlertMessage | null {
  let shown: AlertMessage | null = null;
  TestBed.inject(AlertService)
    .getAll()
    .subscribe((messages) => (shown = messages.at(-1) ?? null))
    .unsubscribe();
  return shown;
}
