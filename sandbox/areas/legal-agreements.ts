/*
 * Serves legal texts through public routes, one for each legal agreement operation. The routes are
 * generated from the operations themselves, and two tables keyed by operation name supply the
 * content: titled texts that are translated and wrapped in HTML, or plain addresses.
 */
import { legalAgreementOperations } from '#app/api/legal-agreements/operations';
import { sayIn } from '../languages/index.ts';
import type { Text } from '../languages/texts.ts';
import { type ApiRoute, onPublic } from '../routes.ts';

/**
 * Taking the names from the operations makes a misspelled key in the tables a type error.
 */
type DocumentName = keyof typeof legalAgreementOperations;

/** No user has accepted earlier, or the dialog that asks for a new acceptance would cover the pages. */
const modifiedDate = '2023-06-01T00:00:00.000Z';

/** Documents by the operation that reads them. */
const documents: Partial<Record<DocumentName, [title: Text, text: Text]>> = {
  getTermsAndConditions: ['Terms of use', 'Orders placed here are binding once we have confirmed them.'],
  getPrivacyPolicy: ['Privacy policy', 'We keep only what we need to deliver your orders.'],
  getCookiePolicy: ['Cookie policy', 'Cookies remember your depot and your language.'],
  getCartDisclaimer: ['Prices', 'The invoice shows the final price.'],
  getDisclaimer: ['Registration', 'Only licensed businesses can register.'],
  getOperationProcess: ['How ordering works', 'Choose your products, a depot and a delivery day.'],
  getShipmentService: ['Delivery', 'We deliver on working days.'],
  getPaymentService: ['Payment', 'Pay online or on delivery.'],
  getPurchaseContract: ['Purchase contract', 'Each confirmed order is a contract of its own.'],
  getRefundPolicy: ['Refunds', 'We refund what arrives damaged.'],
  getMaintainPolicy: ['Maintenance', 'We look after the taps that we install.'],
  getLitigationProcess: ['Disputes', 'Write to us first; most things can be settled.'],
};

/**
 * These operations reply with a bare address as their content, not with HTML.
 */
const addresses: Partial<Record<DocumentName, string>> = {
  getAnnouncement: 'https://example.test/announcement',
  getSubscription: 'https://example.test/subscription',
};

/**
 * A titled text goes before an address; a name in neither table gives undefined.
 */
function contentOf(name: DocumentName, language: string): string | undefined {
  const say = sayIn(language);
  const [title, text] = documents[name] ?? [];
  return title && text ? `<h2>${say(title)}</h2><p>${say(text)}</p>` : addresses[name];
}

/**
 * Object.keys is typed as plain strings, hence the cast. A new operation gets its route without a
 * change here.
 */
export const legalAgreementRoutes: ApiRoute[] = (Object.keys(legalAgreementOperations) as DocumentName[]).map(
  (name) =>
    onPublic(legalAgreementOperations[name], ({ path }) => {
      const content = contentOf(name, path['language'] ?? '');
      // An operation without content still answers, with null.
      return content ? { content, modifiedDate } : null;
    }),
);
