import { TestBed } from '@angular/core/testing';
import { provideStore, Store } from '@ngrx/store';
import { authUserLogout } from '#app/core/auth-state/actions';
import { ModalId } from './modal-id';
import { ModalService } from './modal-service';
import { selectModalEntry } from './store';
import { modalsReducer } from './store/reducer';

describe('ModalService', () => {
  const { transitionConfirmation, faq, tutorials } = ModalId;
  let modalService: ModalService;
  const isOpen = (id: ModalId) => TestBed.inject(Store).selectSignal(selectModalEntry(id))()?.isOpened;

  beforeEach(() => {
    TestBed.configureTestingModule({ providers: [provideStore({ modals: modalsReducer })] });
    modalService = TestBed.inject(ModalService);
  });

  it('closes all dialogs but the question about unsaved changes', () => {
    for (const id of [transitionConfirmation, faq, tutorials]) modalService.toggleModal(id, true);
    modalService.closeAll();
    expect([transitionConfirmation, faq, tutorials].map(isOpen)).toEqual([true, false, false]);
  });

  it('runs the stored way on once, after an answer', () => {
    const [switchMode, leavePage] = [vi.fn(), vi.fn()];
    modalService.setConfirmResolver(switchMode);
    modalService.toggleModal(transitionConfirmation, true);
    modalService.toggleModal(transitionConfirmation, false, { transitionWithSave: false });
    modalService.callConfirmResolver(leavePage);
    modalService.callConfirmResolver(leavePage);
    expect([switchMode, leavePage].map((call) => call.mock.calls.length)).toEqual([1, 1]);
  });

  it.each([
    [
      'the question is closed without an answer',
      () => modalService.toggleModal(transitionConfirmation, false),
    ],
    ['the user signs out', () => TestBed.inject(Store).dispatch(authUserLogout())],
  ])('forgets the stored way on when %s', (_, end) => {
    const [switchMode, leavePage] = [vi.fn(), vi.fn()];
    modalService.setConfirmResolver(switchMode);
    modalService.toggleModal(transitionConfirmation, true);
    end();
    modalService.callConfirmResolver(leavePage);
    expect([switchMode, leavePage].map((call) => call.mock.calls.length)).toEqual([0, 1]);
  });
});
