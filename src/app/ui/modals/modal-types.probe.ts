import { Component, input, Type } from '@angular/core';
import { modal, ModalDefinitions } from './modal-definition';
import { ModalId } from './modal-id';
import { ModalService } from './modal-service';

/*
 * Nothing runs or ships this file. The build compiles it, and each line marked `@ts-expect-error` must fail:
 * where one compiles, the build stops.
 */

const { advancedCalendar, faq, unavailableInOffline } = ModalId;

@Component({ selector: 'kav-page', template: '' })
class Page {
  readonly address = input.required<string>();
}

declare const page: () => Promise<Type<Page>>;

export const opening = (modalService: ModalService): void => {
  modalService.toggleModal(unavailableInOffline, true, { itemUrl: '/orders' });
  // @ts-expect-error unknown dialog
  modalService.toggleModal('frequent-questions', true);
  // @ts-expect-error a dialog that no area has
  modalService.toggleModal(advancedCalendar, true);
  // @ts-expect-error missing data
  modalService.toggleModal(unavailableInOffline, true);
  // @ts-expect-error wrong data
  modalService.toggleModal(unavailableInOffline, true, { itemUrl: 1 });
  // @ts-expect-error data for a dialog that takes none
  modalService.toggleModal(faq, true, { itemUrl: '/orders' });
};

export const definitions: ModalDefinitions[] = [
  { [unavailableInOffline]: modal(page, { inputs: ({ itemUrl }) => ({ address: itemUrl }) }) },
  // @ts-expect-error unknown dialog
  { questions: modal(page, { inputs: () => ({ address: '' }) }) },
  // @ts-expect-error the content does not get its input
  { [faq]: modal(page) },
  // @ts-expect-error the input is of another type
  { [faq]: modal(page, { inputs: () => ({ address: 1 }) }) },
  // @ts-expect-error the dialog is opened without this data
  { [faq]: modal(page, { inputs: ({ itemUrl }) => ({ address: itemUrl }) }) },
];
