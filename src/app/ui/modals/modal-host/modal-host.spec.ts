/*
 * Runs the host with the real store, reducer and `ModalService`, and with small contents in place
 * of the app's dialogs. The tests open a dialog by its id, wait until its asynchronous loading has
 * put it on the page, and then close it by Escape or an answer. They check the page, the last
 * toggle or the reported errors, so definition, host and content are tested together.
 */
import { Component, ErrorHandler, input } from '@angular/core';
import { toSignal } from '@angular/core/rxjs-interop';
import { ComponentFixture, TestBed } from '@angular/core/testing';
import { provideStore } from '@ngrx/store';
import { LoadFailureService } from '#app/core/load-failure/load-failure-service';
import { AlertService } from '#app/core/messages/alert-service';
import { modal, MODAL_DEFINITIONS, question } from '../modal-definition';
import { ModalId } from '../modal-id';
import { ModalService } from '../modal-service';
import { modalsReducer } from '../store/reducer';
import { ModalHost } from './modal-host';

@Component({ selector: 'kav-greeting', template: `<p>Hello {{ name() }}</p>` })
class Greeting {
  readonly name = input('');
}

/**
 * Shared by both cases of the last test, which empties it before use.
 */
const refusals: string[] = [];

/**
 * Having `closeRequested` is enough to keep the dialog open: `askToClose` calls it and then
 * answers true.
 */
@Component({ selector: 'kav-refusing', template: `<p>Agreed?</p>` })
class Refusing {
  closeRequested(): void {
    refusals.push('refused');
  }
}

/**
 * The input is protected, so `InputsOf` does not see it and `modal` accepts the content without
 * `inputs`. Reading the required input without a value then throws when the content is first
 * rendered.
 */
@Component({ selector: 'kav-broken', template: `{{ name().length }}` })
class Broken {
  protected readonly name = input.required<string>();
}

describe('ModalHost', () => {
  let fixture: ComponentFixture<ModalHost>;
  // Counted across the whole suite and not set back in `beforeEach`: the check for 0 needs its
  // test to run before others that open a greeting.
  let loads = 0;
  const greeting = async () => {
    loads++;
    return Greeting;
  };
  const refusing = async () => Refusing;
  const definitions = {
    [ModalId.unavailableInOffline]: modal(greeting, {
      // The name shown is the data given by the opener: `{ itemUrl: 'Ada' }` becomes "Hello Ada".
      inputs: ({ itemUrl }: { itemUrl: string }) => ({ name: itemUrl }),
    }),
    [ModalId.updatePriceModal]: modal(greeting, { inputs: () => ({ name: '' }) }),
    [ModalId.confirmationModal]: modal(refusing, { frame: { closable: false } }),
    [ModalId.transitionConfirmation]: modal(refusing),
    [ModalId.paymentConfirmation]: question({ title: 'Pay?', content: 'Now', element: 'kav-pay-question' }),
    [ModalId.faq]: modal(() => Promise.reject(new Error('offline'))),
    [ModalId.ageConfirmationModal]: modal(async () => Broken),
  };

  beforeEach(() => {
    TestBed.configureTestingModule({
      providers: [
        provideStore({ modals: modalsReducer }),
        { provide: MODAL_DEFINITIONS, useValue: definitions },
      ],
    });
    fixture = TestBed.createComponent(ModalHost);
  });

  it('loads a dialog when it is first opened, and closes it after Escape', async () => {
    await fixture.whenStable();
    // Rendering the host with its definitions must not call any `load`.
    expect(loads).toBe(0);

    const modalService = TestBed.inject(ModalService);
    modalService.toggleModal(ModalId.unavailableInOffline, true, { itemUrl: 'Ada' });
    await vi.waitFor(() => expect(fixture.nativeElement.textContent).toContain('Hello Ada'));
    expect(document.body.classList).toContain('modal-opened');

    window.dispatchEvent(new KeyboardEvent('keydown', { key: 'Escape' }));
    await vi.waitFor(() => expect(fixture.nativeElement.querySelector('.modal')).toBeNull());
    expect(document.body.classList).not.toContain('modal-opened');
    expect(loads).toBe(1);
  });

  it('asks what is only data, in an element of the given name, and hands on the answer', async () => {
    const page: HTMLElement = fixture.nativeElement;
    const buttons = () => page.querySelectorAll<HTMLElement>('kav-pay-question button');
    // The place of the button goes with the answer: 0 is the first button and gives false, 1 is
    // the second and gives true.
    for (const [place, isAgreed] of [false, true].entries()) {
      const answer = TestBed.inject(ModalService).ask(ModalId.paymentConfirmation);
      await vi.waitFor(() => expect(buttons()).toHaveLength(2));
      buttons()[place]?.click();
      expect(await answer).toEqual({ isAgreed });
      // The first question has to be off the page before the next round, which would otherwise
      // find its buttons and click one of them.
      await fixture.whenStable();
      expect(page.querySelector('kav-pay-question')).toBeNull();
    }
  });

  it('closes a dialog whose code is not on the server, and offers to load the page again', async () => {
    // Any fetch made meanwhile gets an empty response with status 200, so the test needs no
    // network.
    vi.spyOn(globalThis, 'fetch').mockResolvedValue(new Response(null));
    const modalService = TestBed.inject(ModalService);
    modalService.toggleModal(ModalId.faq, true);
    await vi.waitFor(() => expect(TestBed.inject(LoadFailureService).hasFailed()).toBe(true));
    // The last toggle is the one by which the hosted dialog closed its own entry after the load
    // was rejected.
    expect(modalService.modalState$.value).toMatchObject({ id: ModalId.faq, isOpened: false });
  });

  it('closes a dialog that fails to open, says so, and leaves the others alone', async () => {
    const modalService = TestBed.inject(ModalService);
    // Catches the errors, so that they can be counted and do not reach the real handler.
    const reported = vi.spyOn(TestBed.inject(ErrorHandler), 'handleError').mockReturnValue();
    const message = TestBed.runInInjectionContext(() => toSignal(TestBed.inject(AlertService).getMessage()));
    // Drops the overloads of `toggleModal`, so that a dialog can be opened without the data it
    // needs. `bind` keeps the service as `this`.
    const withoutData = modalService.toggleModal.bind(modalService) as (id: string, isOpened: true) => void;

    modalService.toggleModal(ModalId.ageConfirmationModal, true);
    await vi.waitFor(() => expect(message()?.key).toBe('ui.modal.failed'));
    expect(modalService.modalState$.value).toMatchObject({
      id: ModalId.ageConfirmationModal,
      isOpened: false,
    });

    // The missing data becomes null, and the definition's `inputs` throws on taking `itemUrl` from
    // it. This failure comes before any content is built, the one above while it is rendered.
    withoutData(ModalId.unavailableInOffline, true);
    modalService.toggleModal(ModalId.transitionConfirmation, true);
    // One report for each of the two broken dialogs. The third, opened after them, must still
    // appear.
    await vi.waitFor(() => expect(reported).toHaveBeenCalledTimes(2));
    await vi.waitFor(() => expect(fixture.nativeElement.textContent).toContain('Agreed?'));
  });

  it('lays the dialog opened last on top, and Escape closes only that one', async () => {
    const modalService = TestBed.inject(ModalService);
    // Gives the ids in the order of the page, where a later dialog lies above an earlier one.
    const openDialogs = () => [...fixture.nativeElement.querySelectorAll('kav-modal')].map(({ id }) => id);
    modalService.toggleModal(ModalId.unavailableInOffline, true, { itemUrl: 'Ada' });
    await vi.waitFor(() => expect(openDialogs()).toHaveLength(1));
    modalService.toggleModal(ModalId.updatePriceModal, true);
    await vi.waitFor(() =>
      expect(openDialogs()).toEqual([ModalId.unavailableInOffline, ModalId.updatePriceModal]),
    );

    window.dispatchEvent(new KeyboardEvent('keydown', { key: 'Escape' }));
    await vi.waitFor(() => expect(openDialogs()).toEqual([ModalId.unavailableInOffline]));
    // The class may go only with the last dialog, and one is still open.
    expect(document.body.classList).toContain('modal-opened');
  });

  // The first id has a frame with `closable: false`, the second the default one. Escape must reach
  // the content's `closeRequested` in both.
  it.each([ModalId.confirmationModal, ModalId.transitionConfirmation])(
    'leaves the closing of %s to a content that wants it',
    async (id) => {
      refusals.length = 0;
      TestBed.inject(ModalService).toggleModal(id, true);
      await vi.waitFor(() => expect(fixture.nativeElement.textContent).toContain('Agreed?'));
      window.dispatchEvent(new KeyboardEvent('keydown', { key: 'Escape' }));
      await vi.waitFor(() => expect(refusals).toEqual(['refused']));
      // The request was passed on exactly once, and the entry is still open because the content
      // did nothing to close it.
      expect(fixture.nativeElement.textContent).toContain('Agreed?');
    },
  );
});
