import { Component, inject, input } from '@angular/core';
import { RouterLink } from '@angular/router';
import { TranslatePipe } from '@ngx-translate/core';
import { ModalId } from '#app/ui/modals/modal-id';
import { ModalService } from '#app/ui/modals/modal-service';
import { Question } from '#app/ui/modals/question/question';

/** Says that orders have moved on, and where they are now. */
@Component({
  selector: 'kav-orders-moved-notice',
  imports: [Question, RouterLink, TranslatePipe],
  template: `
    <kav-question
      confirm="shared.modals.distributor-catalog-changes-saved.ok"
      pageName="Distributor Order Modal"
      [text]="texts() + 'content'"
      [title]="texts() + 'title'"
      (answered)="close()"
    >
      <a class="reach" [routerLink]="address()" (click)="close()">{{ page() | translate }}</a>
    </kav-question>
  `,
})
export class OrdersMovedNotice {
  private readonly modalService = inject(ModalService);

  readonly id = input.required<ModalId>();
  /** The beginning of its translation keys. */
  readonly texts = input.required<string>();
  /** A translation key. */
  readonly page = input.required<string>();
  readonly address = input.required<string>();

  protected close(): void {
    this.modalService.toggleModal(this.id(), false);
  }
}
