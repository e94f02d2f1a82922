/*
 * Lists what the modals ask, by their id. Two ask the same question about unsaved changes and
 * differ only in their element, one takes its texts as they are given, and the last brings its own
 * with null for cancel.
 */
import { ModalDefinitions, question } from './modals/modal-definition';
import { ModalId } from './modals/modal-id';
import type { QuestionTexts } from './modals/modal-types';

/** Whether unsaved changes are to be saved. */
const saveQuestion = (element: string) =>
  question({
    title: 'shared.modals.transition-confirmation.title',
    content: 'shared.modals.transition-confirmation.content',
    cancel: 'shared.modals.transition-confirmation.dont-save',
    confirm: 'shared.modals.transition-confirmation.save',
    element,
  });

/**
 * The element under confirmationModal is the selector of ConfirmationModalComponent, so the two
 * have to change together.
 */
export const uiModals: ModalDefinitions = {
  [ModalId.confirmationModal]: saveQuestion('kav-theme-confirmation-modal'),
  [ModalId.confirmationModelCommon]: question((texts: QuestionTexts) => texts),
  [ModalId.transitionConfirmation]: saveQuestion('kav-transition-confirmation-modal'),
  [ModalId.updatePriceModal]: question({
    title: 'shared.modals.update-pice.title',
    content: 'shared.modals.update-pice.content',
    cancel: null,
    confirm: 'shared.modals.update-pice.ok',
    element: 'kav-theme-update-price-modal',
  }),
};
