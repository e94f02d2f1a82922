import { inject, Service } from '@angular/core';
import { Store } from '@ngrx/store';
import { BehaviorSubject } from 'rxjs';
import { ModalId } from './modal-id';
import { ModalEntry, modalToggle } from './store';

/** Opens and closes the app-wide dialogs by their ids. */
@Service()
export class ModalService {
  private readonly store = inject(Store);

  /** The last toggle made through this service. */
  readonly modalState$ = new BehaviorSubject<ModalEntry | null>(null);

  toggleModal(id: string, isOpened: boolean, data: unknown = null): void {
    const entry: ModalEntry = { id, isOpened, data };
    this.store.dispatch(modalToggle(entry));
    this.modalState$.next(entry);
  }

  closeAll(): void {
    for (const id of Object.values(ModalId)) {
      if (id !== ModalId.transitionConfirmation) this.toggleModal(id, false);
    }
  }
}
