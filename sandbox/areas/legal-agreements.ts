import { legalAgreementOperations } from '#app/api/legal-agreements/operations';
import type { LegalDocument } from '#app/api/legal-agreements/types';
import type { Place } from '../countries/place.ts';
import { type ApiRoute, onPublic } from '../routes.ts';

type DocumentName = keyof typeof legalAgreementOperations;

export interface LegalAgreementsState {
  /** By the operation that reads it, the same in every language. */
  legalDocuments: Partial<Record<DocumentName, LegalDocument>>;
}

/** Before every acceptance date, or the dialog that asks for a new acceptance would cover the pages. */
const modifiedDate = '2023-06-01T00:00:00.000Z';

export function seedLegalAgreements({ word }: Place): LegalAgreementsState {
  const document = (title: string, text: string): LegalDocument => ({
    content: `<h2>${word(title)}</h2><p>${word(text)}</p>`,
    modifiedDate,
  });
  return {
    legalDocuments: {
      getTermsAndConditions: document(
        'Terms of use',
        'Orders placed here are binding once we have confirmed them.',
      ),
      getPrivacyPolicy: document('Privacy policy', 'We keep only what we need to deliver your orders.'),
      getCookiePolicy: document('Cookie policy', 'Cookies remember your depot and your language.'),
      getCartDisclaimer: document('Prices', 'The invoice shows the final price.'),
      getDisclaimer: document('Registration', 'Only licensed businesses can register.'),
      getOperationProcess: document(
        'How ordering works',
        'Choose your products, a depot and a delivery day.',
      ),
      getShipmentService: document('Delivery', 'We deliver on working days.'),
      getPaymentService: document('Payment', 'Pay online or on delivery.'),
      getPurchaseContract: document('Purchase contract', 'Each confirmed order is a contract of its own.'),
      getRefundPolicy: document('Refunds', 'We refund what arrives damaged.'),
      getMaintainPolicy: document('Maintenance', 'We look after the taps that we install.'),
      getLitigationProcess: document('Disputes', 'Write to us first; most things can be settled.'),
      getAnnouncement: { content: 'https://example.test/announcement', modifiedDate },
      getSubscription: { content: 'https://example.test/subscription', modifiedDate },
    },
  };
}

export const legalAgreementRoutes: ApiRoute[] = (Object.keys(legalAgreementOperations) as DocumentName[]).map(
  (name) => onPublic(legalAgreementOperations[name], ({ state }) => state.legalDocuments[name] ?? null),
);
