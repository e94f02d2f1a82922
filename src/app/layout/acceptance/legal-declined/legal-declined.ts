import { Component, computed, inject, input, output } from '@angular/core';
import { TranslatePipe } from '@ngx-translate/core';
import { ButtonComponent } from '#app/ui/button/button';
import { ModalService } from '#app/ui/modals/modal-service';
import { LegalKind, legalKinds } from '../legal-kind';

/** Warns a user who has declined once. */
@Component({
  selector: 'kav-legal-declined',
  imports: [ButtonComponent, TranslatePipe],
  templateUrl: './legal-declined.html',
})
export class LegalDeclined {
  private readonly modalService = inject(ModalService);

  readonly kind = input.required<LegalKind>();
  /** Nobody is signed in yet: the terms belong to a registration. */
  readonly acceptView = input(false);
  readonly closed = output();

  protected readonly texts = computed(() => legalKinds[this.kind()]);

  protected close(): void {
    this.modalService.toggleModal(this.texts().declined, false);
    this.closed.emit();
  }

  protected read(): void {
    const { declined, document, update, updateFlag } = this.texts();
    this.modalService.toggleModal(update, false);
    this.modalService.toggleModal(declined, false);
    // The terms of a registration still lie below.
    if (this.acceptView()) return;
    this.modalService.toggleModal(document, true, { [updateFlag]: true });
  }
}
