import { ModalDefinition, ModalDefinitions } from '#app/ui/modals/modal-definition';
import { ModalId } from '#app/ui/modals/modal-id';
import type { LegalKind } from './acceptance/legal-kind';
import type { InformationType } from './information/information-modal';

/** Nobody gets past it without an answer. */
const legalUpdate = (kind: LegalKind): ModalDefinition => ({
  load: () => import('./acceptance/legal-update/legal-update').then((m) => m.LegalUpdate),
  frame: { closable: false },
  inputs: () => ({ kind }),
});

interface DocumentData {
  isUpdateTerms?: boolean;
  isUpdatePrivacyPolicy?: boolean;
}

const isUpdate = (data: DocumentData | null): boolean =>
  Boolean(data?.isUpdateTerms || data?.isUpdatePrivacyPolicy);

const legalDocument = (kind: LegalKind): ModalDefinition<DocumentData | null> => ({
  load: () => import('./acceptance/legal-document/legal-document').then((m) => m.LegalDocumentModal),
  frame: (data) => ({ isFullscreen: true, closable: !isUpdate(data) }),
  inputs: (data) => ({ kind, isUpdate: isUpdate(data) }),
});

const legalDeclined = (kind: LegalKind): ModalDefinition<{ acceptView?: boolean } | null> => ({
  load: () => import('./acceptance/legal-declined/legal-declined').then((m) => m.LegalDeclined),
  inputs: (data) => ({ kind, acceptView: data?.acceptView ?? false }),
});

export const profileModals: ModalDefinitions = {
  [ModalId.updateTermsAndConditions]: legalUpdate('terms'),
  [ModalId.updatePrivacyPolicy]: legalUpdate('privacy'),
  [ModalId.termsAndConditions]: legalDocument('terms'),
  [ModalId.privacyPolicy]: legalDocument('privacy'),
  [ModalId.termsAndConditionsDeclined]: legalDeclined('terms'),
  [ModalId.privacyPolicyDeclined]: legalDeclined('privacy'),
  [ModalId.ageConfirmationModal]: {
    load: () => import('./acceptance/age-confirmation/age-confirmation').then((m) => m.AgeConfirmation),
  },
  [ModalId.faq]: {
    load: () => import('./faq/faq-modal').then((m) => m.FaqModal),
    frame: { isFullscreen: true },
  },
  [ModalId.informationModal]: {
    load: () => import('./information/information-modal').then((m) => m.InformationModal),
    frame: { isFullscreen: true },
    inputs: (data: { type: InformationType }) => ({ type: data.type }),
  },
};
