import { Component, inject, input } from '@angular/core';
import { TranslatePipe } from '@ngx-translate/core';
import { ButtonComponent } from '#app/ui/button/button';
import { ModalId } from '../modal-id';
import { ModalService } from '../modal-service';

/** Says that prices were saved. */
@Component({
  selector: 'kav-theme-update-price-modal',
  imports: [ButtonComponent, TranslatePipe],
  template: `
    <header class="modal__head">
      <h2 class="modal__title">{{ title() | translate }}</h2>
    </header>
    <div class="modal__content">
      <p>{{ content() | translate }}</p>
    </div>
    <footer class="modal__foot">
      <kav-button
        buttonType="button"
        modifier="rounded common responsive"
        [caption]="'shared.modals.update-pice.ok' | translate"
        (kavClick)="close()"
      />
    </footer>
  `,
})
export class UpdatePriceModalComponent {
  private readonly modalService = inject(ModalService);

  /** Translation keys. */
  readonly title = input.required<string>();
  readonly content = input.required<string>();

  protected close(): void {
    this.modalService.toggleModal(ModalId.updatePriceModal, false);
  }
}
