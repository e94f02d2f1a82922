/*
 * Shows a question in a modal whose texts all hang on one prefix of translation keys. Nothing is
 * put between the prefix and 'title' or 'content', so the prefix has to bring its own final dot.
 * Part of the content, marked as 'link', becomes a router link to the given address. Answering the
 * question and following the link both close the modal.
 */
import { Component, inject, input } from '@angular/core';
import { RouterLink } from '@angular/router';
import { TranslatePipe } from '@ngx-translate/core';
import { Mark } from '#app/ui/marked-text/mark';
import { MarkedText } from '#app/ui/marked-text/marked-text';
import { ModalId } from '#app/ui/modals/modal-id';
import { ModalService } from '#app/ui/modals/modal-service';
import { Question } from '#app/ui/modals/question/question';

/** Says that orders have moved on, and where they are now. */
@Component({
  selector: 'kav-orders-moved-notice',
  imports: [Mark, MarkedText, Question, RouterLink, TranslatePipe],
  template: `
    <kav-question
      confirm="shared.modals.distributor-catalog-changes-saved.ok"
      pageName="Distributor Order Modal"
      [title]="texts() + 'title'"
      (answered)="close()"
    >
      @if (days().length) {
        <p>{{ 'distributor.distributor-orders-confirmed-modal.days' | translate: { days: days() } }}</p>
      }
      <p>
        <kav-marked-text [text]="texts() + 'content'">
          <a *kavMark="'link'; let words" class="reach" [routerLink]="address()" (click)="close()">{{
            words
          }}</a>
        </kav-marked-text>
      </p>
    </kav-question>
  `,
})
export class OrdersMovedNotice {
  private readonly modalService = inject(ModalService);

  /**
   * Decides which modal close() switches off, so it has to be the id that this notice was opened
   * under.
   */
  readonly id = input.required<ModalId>();
  /** The beginning of its translation keys. */
  readonly texts = input.required<string>();
  readonly address = input.required<string>();
  /** On which the orders are to be delivered. */
  readonly days = input<readonly string[]>([]);

  protected close(): void {
    this.modalService.toggleModal(this.id(), false);
  }
}
