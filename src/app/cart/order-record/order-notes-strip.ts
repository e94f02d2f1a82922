/*
 * Draws one alert for each of the customer's own notes. A note's outcome picks both the colour and
 * the text, and the note itself supplies the values for the translation. Link and button both
 * remove the note, so following the link to the orders counts as having read it.
 */
import { Component, inject } from '@angular/core';
import { RouterLink } from '@angular/router';
import { TranslatePipe } from '@ngx-translate/core';
import { AlertComponent } from '#app/ui/alert/alert';
import { OrderNotes } from './order-notes';

/** What has become of orders, on every page until the customer has read it. */
@Component({
  selector: 'kav-order-notes',
  imports: [AlertComponent, RouterLink, TranslatePipe],
  template: `
    @for (note of notes.own(); track note) {
      <kav-alert [message]="{ type: note.outcome === 'order-arrived' ? 'success' : 'error' }">
        {{ 'cart.' + note.outcome | translate: note }}
        <div class="alert__actions">
          <a class="alert__action" routerLink="/orders" (click)="notes.remove([note])">
            {{ 'cart.to-orders' | translate }}
          </a>
          <button class="alert__action" type="button" (click)="notes.remove([note])">
            {{ 'ui.modal.close' | translate }}
          </button>
        </div>
      </kav-alert>
    }
  `,
})
export class OrderNotesStrip {
  /**
   * Protected is the narrowest access that still lets the template call `own` and `remove`.
   */
  protected readonly notes = inject(OrderNotes);
}
