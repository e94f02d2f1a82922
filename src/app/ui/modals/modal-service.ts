import { computed, inject, Service } from '@angular/core';
import { Store } from '@ngrx/store';
import { BehaviorSubject, filter, firstValueFrom } from 'rxjs';
import { ModalAnswer, ModalData, PlainModalId } from './modal-types';
import type { ModalId } from './modal-id';
import { ModalEntry, modalToggle, selectModalEntry, selectOpenModals } from './store';

/** Opens and closes the app-wide dialogs by their ids. */
@Service()
export class ModalService {
  private readonly store = inject(Store);
  private readonly open = this.store.selectSignal(selectOpenModals);

  /** The last toggle made through this service. */
  readonly modalState$ = new BehaviorSubject<ModalEntry | null>(null);
  /** Whoever is in a dialog would lose the focus to another one, and with it what he types. */
  readonly isAnyOpen = computed(() => this.open().length > 0);

  toggleModal(id: PlainModalId, isOpened: true): void;
  toggleModal<Id extends ModalId>(id: Id, isOpened: true, data: ModalData<Id>): void;
  toggleModal<Id extends ModalId>(id: Id, isOpened: false, answer?: ModalAnswer<Id>): void;
  toggleModal(id: ModalId, isOpened: boolean, data: unknown = null): void {
    const entry = { id, isOpened, data } as ModalEntry;
    this.store.dispatch(modalToggle(entry));
    this.modalState$.next(entry);
  }

  /** Opens a dialog and gives its answer; null when it is closed without one. */
  ask<Id extends PlainModalId>(id: Id): Promise<ModalAnswer<Id> | null>;
  ask<Id extends ModalId>(id: Id, data: ModalData<Id>): Promise<ModalAnswer<Id> | null>;
  async ask<Id extends ModalId>(id: Id, data: unknown = null): Promise<ModalAnswer<Id> | null> {
    this.toggleModal(id, true, data as ModalData<Id>);
    const closed = await firstValueFrom(
      this.store.select(selectModalEntry(id)).pipe(filter((entry) => !entry?.isOpened)),
      // It is still open when the client ends, in tests.
      { defaultValue: undefined },
    );
    return (closed?.data ?? null) as ModalAnswer<Id> | null;
  }

  closeAll(): void {
    for (const { id } of this.open()) {
      if (id !== 'transition-confirmation-modal') this.toggleModal(id, false);
    }
  }
}
