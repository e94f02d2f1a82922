/*
 * Asks whether to go online and names the time of the last activity in the text. That time comes
 * from the stored app mode. The answer closes the dialog and, on a yes, hands over to ModeChange.
 */
import { Component, computed, inject } from '@angular/core';
import { StorageKey } from '#app/core/config/storage-key';
import { writeLocal } from '#app/core/dates/date-reading';
import type { AppMode } from '#app/core/settings/app-mode';
import { storedSignal } from '#app/core/storage/stored-signal';
import { ModalId } from '#app/ui/modals/modal-id';
import { ModalService } from '#app/ui/modals/modal-service';
import { Question } from '#app/ui/modals/question/question';
import { ModeChange } from './mode-change';

/** Says how old the data is with which the user works. */
@Component({
  selector: 'kav-cache-warning-modal',
  imports: [Question],
  template: `
    <kav-question
      cancel="shared.modals.cache-warning.buttons.cancel"
      confirm="shared.modals.cache-warning.buttons.confirm"
      pageName="Cache Warning Modal"
      text="shared.modals.cache-warning.text"
      title="shared.modals.cache-warning.title"
      [textParameters]="{ date: date() }"
      (answered)="answer($event)"
    />
  `,
})
export class CacheWarning {
  private readonly modalService = inject(ModalService);
  private readonly modeChange = inject(ModeChange);
  private readonly mode = storedSignal<AppMode | null>(StorageKey.appMode, null);

  protected readonly date = computed(() => {
    const since = this.mode()?.lastActivity;
    // Without a stored mode or an activity in it the text gets an empty date, since new
    // Date(undefined) would be an invalid one.
    return since ? writeLocal(new Date(since), 'd MMMM yyyy, HH:mm') : '';
  });

  protected answer(goesOnline: boolean): void {
    // Closes on either answer; a no changes nothing else here.
    this.modalService.toggleModal(ModalId.cacheWarning, false);
    if (goesOnline) this.modeChange.goOnline();
  }
}
