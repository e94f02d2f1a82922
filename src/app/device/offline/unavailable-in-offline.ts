/*
 * Shows a modal with two ways out: staying offline just closes it, while going online switches the
 * client over and then opens the page that was asked for. The switch is made in three places, the
 * store, the session's data manager and the stored app mode, before the router is called. Whoever
 * opens the modal has to pass the address of that page.
 */
import { Component, inject, input } from '@angular/core';
import { Router } from '@angular/router';
import { Store } from '@ngrx/store';
import { TranslatePipe } from '@ngx-translate/core';
import { StorageKey } from '#app/core/config/storage-key';
import { InitDataManagerService } from '#app/core/session/init-data-manager';
import { settingsToggleOnline } from '#app/core/settings/actions';
import { ButtonComponent } from '#app/ui/button/button';
import { ModalId } from '#app/ui/modals/modal-id';
import { ModalService } from '#app/ui/modals/modal-service';

/** Offers to go online for a page that cannot do without the server. */
@Component({
  selector: 'kav-unavailable-in-offline-modal',
  imports: [ButtonComponent, TranslatePipe],
  template: `
    <header class="modal__head">
      <h2 class="modal__title">{{ 'shared.modals.unavailable-in-offline-modal.title' | translate }}</h2>
    </header>
    <div class="modal__content">
      <p>{{ 'shared.modals.unavailable-in-offline-modal.content' | translate }}</p>
    </div>
    <footer class="modal__foot">
      <kav-button
        buttonType="button"
        modifier="rounded bordered responsive"
        pageName="Modal"
        [caption]="'shared.modals.unavailable-in-offline-modal.stay' | translate"
        (kavClick)="close()"
      />
      <kav-button
        buttonType="button"
        modifier="rounded common responsive"
        pageName="Modal"
        [caption]="'shared.modals.unavailable-in-offline-modal.go-online' | translate"
        (kavClick)="goOnline()"
      />
    </footer>
  `,
})
export class UnavailableInOfflineModalComponent {
  private readonly initDataManagerService = inject(InitDataManagerService);
  private readonly modalService = inject(ModalService);
  private readonly router = inject(Router);
  private readonly store = inject(Store);

  /**
   * Must be an address from the root, since navigateByUrl does not resolve it against the current
   * route.
   */
  readonly itemUrl = input.required<string>();

  protected close(): void {
    this.modalService.toggleModal(ModalId.unavailableInOffline, false);
  }

  protected goOnline(): void {
    this.store.dispatch(settingsToggleOnline(true));
    this.initDataManagerService.toOnline();
    // Written in full, so nothing of the earlier offline mode is left in storage.
    const mode = { online: true, lastActivity: null, modalAvailable: false };
    // Has to come before the navigation: OfflineModeGuard reads this key and lets a page open at
    // once when `online` is true. With the old value it could send the user to the home page
    // instead.
    localStorage.setItem(StorageKey.appMode, JSON.stringify(mode));
    void this.router.navigateByUrl(this.itemUrl());
    // Does not wait for the navigation to end, so the modal closes even if the page is slow to
    // load.
    this.close();
  }
}
