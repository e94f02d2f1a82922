import { TestBed } from '@angular/core/testing';
import { AlertMessage, AlertService } from '#app/core/messages/alert-service';

/** What the alert strip says now. */
export function shownAlert(): AlertMessage | null {
  let shown: AlertMessage | null = null;
  TestBed.inject(AlertService)
    .getMessage()
    .subscribe((message) => (shown = message))
    .unsubscribe();
  return shown;
}
