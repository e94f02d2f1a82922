/*
 * Tests `closeAll` on the real store and reducer without rendering a host, so a dialog counts as
 * open by its entry alone.
 */
import { TestBed } from '@angular/core/testing';
import { provideStore, Store } from '@ngrx/store';
import { ModalId } from './modal-id';
import { ModalService } from './modal-service';
import { selectModalEntry } from './store';
import { modalsReducer } from './store/reducer';

describe('ModalService', () => {
  const { transitionConfirmation, faq, tutorials } = ModalId;
  let modalService: ModalService;
  // Reads the store anew at each call, and gives undefined where there is no entry for the id.
  const isOpen = (id: ModalId) => TestBed.inject(Store).selectSignal(selectModalEntry(id))()?.isOpened;

  beforeEach(() => {
    TestBed.configureTestingModule({ providers: [provideStore({ modals: modalsReducer })] });
    modalService = TestBed.inject(ModalService);
  });

  it('closes all dialogs but the question about unsaved changes', () => {
    for (const id of [transitionConfirmation, faq, tutorials]) modalService.toggleModal(id, true);
    modalService.closeAll();
    // The values stand in the order of the ids: only the first stays open.
    expect([transitionConfirmation, faq, tutorials].map(isOpen)).toEqual([true, false, false]);
  });
});
