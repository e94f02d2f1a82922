import { Component, input } from '@angular/core';
import { ComponentFixture, TestBed } from '@angular/core/testing';
import { provideStore } from '@ngrx/store';
import { provideTranslateService } from '@ngx-translate/core';
import { LoadFailureService } from '#app/core/load-failure/load-failure-service';
import { MODAL_DEFINITIONS, ModalDefinitions } from '../modal-definition';
import { ModalId } from '../modal-id';
import { ModalService } from '../modal-service';
import { modalsReducer } from '../store/reducer';
import { ModalHost } from './modal-host';

@Component({ selector: 'kav-greeting', template: `<p>Hello {{ name() }}</p>` })
class Greeting {
  readonly name = input('');
}

const refusals: string[] = [];

@Component({ selector: 'kav-question', template: `<p>Agreed?</p>` })
class Question {
  closeRequested(): void {
    refusals.push('refused');
  }
}

describe('ModalHost', () => {
  let fixture: ComponentFixture<ModalHost>;
  let loads = 0;
  const definitions: ModalDefinitions = {
    [ModalId.informationModal]: {
      load: async () => {
        loads++;
        return Greeting;
      },
      inputs: (data: { name: string }) => ({ name: data.name }),
    },
    [ModalId.cart]: { load: async () => Greeting },
    [ModalId.disclaimer]: { load: async () => Question, frame: { closable: false } },
    [ModalId.empties]: { load: async () => Question },
    [ModalId.faq]: { load: () => Promise.reject(new Error('offline')) },
  };

  beforeEach(() => {
    TestBed.configureTestingModule({
      providers: [
        provideStore({ modals: modalsReducer }),
        provideTranslateService(),
        { provide: MODAL_DEFINITIONS, useValue: definitions },
      ],
    });
    fixture = TestBed.createComponent(ModalHost);
  });

  it('loads a dialog when it is first opened, and closes it after Escape', async () => {
    await fixture.whenStable();
    expect(loads).toBe(0);

    const modalService = TestBed.inject(ModalService);
    modalService.toggleModal(ModalId.informationModal, true, { name: 'Ada' });
    await vi.waitFor(() => expect(fixture.nativeElement.textContent).toContain('Hello Ada'));
    expect(document.body.classList).toContain('modal-opened');

    window.dispatchEvent(new KeyboardEvent('keydown', { key: 'Escape' }));
    await vi.waitFor(() => expect(fixture.nativeElement.querySelector('.modal')).toBeNull());
    expect(document.body.classList).not.toContain('modal-opened');
    expect(loads).toBe(1);
  });

  it('closes a dialog whose code does not arrive, and offers to load the page again', async () => {
    const modalService = TestBed.inject(ModalService);
    modalService.toggleModal(ModalId.faq, true);
    await vi.waitFor(() => expect(TestBed.inject(LoadFailureService).hasFailed()).toBe(true));
    expect(modalService.modalState$.value).toMatchObject({ id: ModalId.faq, isOpened: false });
  });

  it('lays the dialog opened last on top, and Escape closes only that one', async () => {
    const modalService = TestBed.inject(ModalService);
    const openDialogs = () => [...fixture.nativeElement.querySelectorAll('kav-modal')].map(({ id }) => id);
    modalService.toggleModal(ModalId.informationModal, true, { name: 'Ada' });
    await vi.waitFor(() => expect(openDialogs()).toHaveLength(1));
    modalService.toggleModal(ModalId.cart, true);
    await vi.waitFor(() => expect(openDialogs()).toEqual([ModalId.informationModal, ModalId.cart]));

    window.dispatchEvent(new KeyboardEvent('keydown', { key: 'Escape' }));
    await vi.waitFor(() => expect(openDialogs()).toEqual([ModalId.informationModal]));
    expect(document.body.classList).toContain('modal-opened');
  });

  it.each([ModalId.disclaimer, ModalId.empties])(
    'leaves the closing of %s to a content that wants it',
    async (id) => {
      refusals.length = 0;
      TestBed.inject(ModalService).toggleModal(id, true);
      await vi.waitFor(() => expect(fixture.nativeElement.textContent).toContain('Agreed?'));
      window.dispatchEvent(new KeyboardEvent('keydown', { key: 'Escape' }));
      await vi.waitFor(() => expect(refusals).toEqual(['refused']));
      expect(fixture.nativeElement.textContent).toContain('Agreed?');
    },
  );
});
