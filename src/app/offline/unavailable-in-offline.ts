import { Component, inject, input } from '@angular/core';
import { Router } from '@angular/router';
import { Store } from '@ngrx/store';
import { StorageKey } from '#app/core/config/storage-key';
import { UserDataLoader } from '#app/core/session/user-data-loader';
import { settingsToggleOnline } from '#app/core/settings/actions';
import { ModalId } from '#app/ui/modals/modal-id';
import { ModalService } from '#app/ui/modals/modal-service';
import { Question } from '#app/ui/modals/question/question';

/** Offers to go online for a page that cannot do without the server. */
@Component({
  selector: 'kav-unavailable-in-offline-modal',
  imports: [Question],
  template: `
    <kav-question
      cancel="shared.modals.unavailable-in-offline-modal.stay"
      confirm="shared.modals.unavailable-in-offline-modal.go-online"
      pageName="Modal"
      text="shared.modals.unavailable-in-offline-modal.content"
      title="shared.modals.unavailable-in-offline-modal.title"
      (answered)="$event ? goOnline() : close()"
    />
  `,
})
export class UnavailableInOfflineModalComponent {
  private readonly userDataLoader = inject(UserDataLoader);
  private readonly modalService = inject(ModalService);
  private readonly router = inject(Router);
  private readonly store = inject(Store);

  readonly itemUrl = input.required<string>();

  protected close(): void {
    this.modalService.toggleModal(ModalId.unavailableInOffline, false);
  }

  protected goOnline(): void {
    this.store.dispatch(settingsToggleOnline(true));
    this.userDataLoader.toOnline();
    const mode = { online: true, lastActivity: null, modalAvailable: false };
    localStorage.setItem(StorageKey.appMode, JSON.stringify(mode));
    void this.router.navigateByUrl(this.itemUrl());
    this.close();
  }
}
