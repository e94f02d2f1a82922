import { Component, inject } from '@angular/core';
import { Router } from '@angular/router';
import { TranslatePipe } from '@ngx-translate/core';
import { ButtonComponent } from '#app/ui/button/button';
import { ModalId } from '#app/ui/modals/modal-id';
import { ModalService } from '#app/ui/modals/modal-service';

/** Suggests a new password before the present one runs out. */
@Component({
  selector: 'kav-remind-me-later-modal',
  imports: [ButtonComponent, TranslatePipe],
  template: `
    <header class="modal__head">
      <h2 class="modal__title">{{ 'shared.modals.password-remind-me-later.title' | translate }}</h2>
    </header>
    <div class="modal__content">
      <p>{{ 'shared.modals.password-remind-me-later.text' | translate }}</p>
    </div>
    <footer class="modal__foot">
      <kav-button
        buttonType="button"
        modifier="rounded bordered responsive"
        pageName="RemindMeLater"
        [caption]="'shared.modals.password-remind-me-later.button-text-remind-me-later' | translate"
        (kavClick)="close()"
      />
      <kav-button
        buttonType="button"
        modifier="rounded common responsive"
        pageName="RemindMeLater"
        [caption]="'shared.modals.password-remind-me-later.button-text-yes' | translate"
        (kavClick)="changePassword()"
      />
    </footer>
  `,
})
export class RemindMeLaterModalComponent {
  private readonly modalService = inject(ModalService);
  private readonly router = inject(Router);

  protected close(): void {
    this.modalService.toggleModal(ModalId.remindMeLaterModal, false);
  }

  protected changePassword(): void {
    this.close();
    void this.router.navigate(['/profile'], { queryParams: { section: 'account' } });
  }
}
