import { modal, ModalDefinitions } from '#app/ui/modals/modal-definition';
import { ModalId } from '#app/ui/modals/modal-id';
import type { LegalKind } from './acceptance/legal-kind';
import type { InformationType } from './information/information-modal';

/** Tells a document that it is opened to be accepted. */
type DocumentData = { isUpdateTerms?: boolean; isUpdatePrivacyPolicy?: boolean } | null;
type DeclinedData = { acceptView: boolean } | null;

declare module '#app/ui/modals/modal-types' {
  interface ModalTypes {
    [ModalId.updateTermsAndConditions]: ModalType;
    [ModalId.updatePrivacyPolicy]: ModalType;
    [ModalId.termsAndConditions]: ModalType<DocumentData>;
    [ModalId.privacyPolicy]: ModalType<DocumentData>;
    [ModalId.termsAndConditionsDeclined]: ModalType<DeclinedData>;
    [ModalId.privacyPolicyDeclined]: ModalType<DeclinedData>;
    [ModalId.ageConfirmationModal]: ModalType;
    [ModalId.faq]: ModalType;
    [ModalId.informationModal]: ModalType<{ type: InformationType }>;
  }
}

/** Nobody gets past it without an answer. */
const legalUpdate = (kind: LegalKind) =>
  modal(() => import('./acceptance/legal-update/legal-update').then((m) => m.LegalUpdate), {
    frame: { closable: false },
    inputs: () => ({ kind }),
  });

const isUpdate = (data: DocumentData): boolean => Boolean(data?.isUpdateTerms || data?.isUpdatePrivacyPolicy);

const legalDocument = (kind: LegalKind) =>
  modal(() => import('./acceptance/legal-document/legal-document').then((m) => m.LegalDocumentModal), {
    frame: (data: DocumentData) => ({ isFullscreen: true, closable: !isUpdate(data) }),
    inputs: (data) => ({ kind, isUpdate: isUpdate(data), from: undefined }),
  });

const legalDeclined = (kind: LegalKind) =>
  modal(() => import('./acceptance/legal-declined/legal-declined').then((m) => m.LegalDeclined), {
    inputs: (data: DeclinedData) => ({ kind, acceptView: data?.acceptView ?? false }),
  });

export const profileModals: ModalDefinitions = {
  [ModalId.updateTermsAndConditions]: legalUpdate('terms'),
  [ModalId.updatePrivacyPolicy]: legalUpdate('privacy'),
  [ModalId.termsAndConditions]: legalDocument('terms'),
  [ModalId.privacyPolicy]: legalDocument('privacy'),
  [ModalId.termsAndConditionsDeclined]: legalDeclined('terms'),
  [ModalId.privacyPolicyDeclined]: legalDeclined('privacy'),
  [ModalId.ageConfirmationModal]: modal(() =>
    import('./acceptance/age-confirmation/age-confirmation').then((m) => m.AgeConfirmation),
  ),
  [ModalId.faq]: modal(() => import('./faq/faq-modal').then((m) => m.FaqModal), {
    frame: { isFullscreen: true },
  }),
  [ModalId.informationModal]: modal(
    () => import('./information/information-modal').then((m) => m.InformationModal),
    { frame: { isFullscreen: true }, inputs: ({ type }) => ({ type }) },
  ),
};
