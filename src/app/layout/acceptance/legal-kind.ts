import { ModalId } from '#app/ui/modals/modal-id';

/** What a user must have accepted to order. */
export type LegalKind = 'terms' | 'privacy';

/** Where the two go through the same dialogs with other ids, texts and dates. */
export const legalKinds = {
  terms: {
    /** The request that reads the document. */
    operation: 'getTermsAndConditions',
    dateField: 'termsAndConditionsAcceptedDate',
    update: ModalId.updateTermsAndConditions,
    document: ModalId.termsAndConditions,
    declined: ModalId.termsAndConditionsDeclined,
    /** By this the full document knows that it is opened to be accepted. */
    updateFlag: 'isUpdateTerms',
    texts: 'shared.modals.terms-and-use.',
    declinedTexts: 'shared.modals.terms-of-use-decline-notification.',
    /** By these names reports know where somebody has accepted. */
    reportedAs: { update: 'T&C Modal', document: 'Modal' },
  },
  privacy: {
    operation: 'getPrivacyPolicy',
    dateField: 'privacyPolicyAcceptedDate',
    update: ModalId.updatePrivacyPolicy,
    document: ModalId.privacyPolicy,
    declined: ModalId.privacyPolicyDeclined,
    updateFlag: 'isUpdatePrivacyPolicy',
    texts: 'shared.modals.privacy-policy.',
    declinedTexts: 'shared.modals.privacy-policy-decline-notification.',
    reportedAs: { update: 'PP Modal', document: 'Privacy Policy Modal' },
  },
} as const satisfies Record<LegalKind, object>;
