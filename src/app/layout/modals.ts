/*
 * Defines the dialogs of the layout twice over: the interface tells which data and result belong
 * to each id, the record at the end tells how to build its dialog. Three factories serve both
 * legal documents and differ only by the `kind` they hand on. Components are reached through
 * `import()` inside a function, so their code loads when that function is called and not with this
 * module. A new dialog needs its id in both places.
 */
import { modal, ModalDefinitions } from '#app/ui/modals/modal-definition';
import { ModalId } from '#app/ui/modals/modal-id';
import type { LegalKind } from './acceptance/legal-kind';

/** By this a document knows that it is opened to be accepted: a new version, or for a registration. */
interface DocumentData {
  isUpdateTerms?: boolean;
  isUpdatePrivacyPolicy?: boolean;
  from?: 'self-registration';
  /** Whoever registers has accepted it before reading. */
  isAccepted?: boolean;
}
type DeclinedData = { acceptView: boolean } | null;

/**
 * Merges into the interface that `modal-types` declares, so the ids here get their types without
 * that module knowing the layout.
 */
declare module '#app/ui/modals/modal-types' {
  interface ModalTypes {
    [ModalId.tutorials]: ModalType;
    [ModalId.updateTermsAndConditions]: ModalType;
    [ModalId.updatePrivacyPolicy]: ModalType;
    [ModalId.termsAndConditions]: ModalType<DocumentData | null, { isAccepted: boolean }>;
    [ModalId.privacyPolicy]: ModalType<DocumentData | null>;
    [ModalId.termsAndConditionsDeclined]: ModalType<DeclinedData>;
    [ModalId.privacyPolicyDeclined]: ModalType<DeclinedData>;
    [ModalId.ageConfirmationModal]: ModalType;
    [ModalId.duplicatetabCheckoutWarning]: ModalType;
  }
}

/** Nobody gets past it without an answer. */
const legalUpdate = (kind: LegalKind) =>
  modal(() => import('./acceptance/legal-update/legal-update').then((m) => m.LegalUpdate), {
    frame: { closable: false },
    inputs: () => ({ kind }),
  });

/**
 * Either flag is enough, whatever the kind of document. Null data, or data with only `from`,
 * counts as no update.
 */
const isUpdate = (data: DocumentData | null): boolean =>
  Boolean(data?.isUpdateTerms || data?.isUpdatePrivacyPolicy);

const legalDocument = (kind: LegalKind) =>
  modal(() => import('./acceptance/legal-document/legal-document').then((m) => m.LegalDocumentModal), {
    // Worked out from the data of each opening: `{ isUpdateTerms: true }` gives a dialog that
    // can't be closed, null gives one that can.
    frame: (data: DocumentData | null) => ({ isFullscreen: true, closable: !isUpdate(data) }),
    inputs: (data) => ({
      kind,
      isUpdate: isUpdate(data),
      from: data?.from,
      isAccepted: data?.isAccepted ?? false,
    }),
  });

const legalDeclined = (kind: LegalKind) =>
  modal(() => import('./acceptance/legal-declined/legal-declined').then((m) => m.LegalDeclined), {
    // Null data means `acceptView` is false.
    inputs: (data: DeclinedData) => ({ kind, acceptView: data?.acceptView ?? false }),
  });

export const layoutModals: ModalDefinitions = {
  [ModalId.updateTermsAndConditions]: legalUpdate('terms'),
  [ModalId.updatePrivacyPolicy]: legalUpdate('privacy'),
  [ModalId.termsAndConditions]: legalDocument('terms'),
  [ModalId.privacyPolicy]: legalDocument('privacy'),
  [ModalId.termsAndConditionsDeclined]: legalDeclined('terms'),
  [ModalId.privacyPolicyDeclined]: legalDeclined('privacy'),
  [ModalId.ageConfirmationModal]: modal(() =>
    import('./acceptance/age-confirmation/age-confirmation').then((m) => m.AgeConfirmation),
  ),
  [ModalId.tutorials]: modal(() =>
    import('./tutorials-modal/tutorials-modal').then((m) => m.TutorialsModalComponent),
  ),
  [ModalId.duplicatetabCheckoutWarning]: modal(() =>
    import('./duplicate-tabs/duplicate-tab-warning').then((m) => m.DuplicateTabWarning),
  ),
};
