import { Component, inject } from '@angular/core';
import { Store } from '@ngrx/store';
import { TranslatePipe } from '@ngx-translate/core';
import { routerUrlSelector } from '#app/core/router-state/router-state';
import { AlertComponent } from '#app/ui/alert/alert';
import { ModalId } from '#app/ui/modals/modal-id';
import { ModalService } from '#app/ui/modals/modal-service';

/** For pages that show little without the network: says why, and offers the way back. */
@Component({
  selector: 'kav-offline',
  imports: [AlertComponent, TranslatePipe],
  template: `
    <kav-alert [message]="{ type: 'warning', key: 'offline.notice' }">
      <div class="alert__actions">
        <button class="alert__action" type="button" (click)="offerToGoOnline()">
          {{ 'shared.modals.unavailable-in-offline-modal.go-online' | translate }}
        </button>
      </div>
    </kav-alert>
  `,
})
export class OfflineNotice {
  private readonly modalService = inject(ModalService);
  private readonly itemUrl = inject(Store).selectSignal(routerUrlSelector);

  protected offerToGoOnline(): void {
    this.modalService.toggleModal(ModalId.unavailableInOffline, true, { itemUrl: this.itemUrl() });
  }
}
