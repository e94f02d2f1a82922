/*
 * Describes the legal documents as GET requests of one form, built by a helper that fixes the kind
 * in the path and leaves the language to the caller. Its {language} has no dollar sign, so it
 * stays in the string as a placeholder: 'disclaimer' gives a path that ends in
 * disclaimer/{language}.
 */
import { get } from '#app/api/operation';
import type { LegalDocument } from './types';

/** Takes the code of the language; null where the document does not exist in it. */
const getDocument = (kind: string) =>
  get<LegalDocument | null, string>(`/storefrontapi/kav/legal-agreements/${kind}/{language}`);

/**
 * Keys and path segments need not match: getCartDisclaimer asks for cartdisclaimer, without a
 * hyphen.
 */
export const legalAgreementOperations = {
  getTermsAndConditions: getDocument('terms-and-conditions'),
  getPrivacyPolicy: getDocument('privacy-policy'),
  getCookiePolicy: getDocument('cookie-policy'),
  getCartDisclaimer: getDocument('cartdisclaimer'),
  getDisclaimer: getDocument('disclaimer'),
  getOperationProcess: getDocument('operation-process'),
  getShipmentService: getDocument('shipment-service'),
  getPaymentService: getDocument('payment-service'),
  getPurchaseContract: getDocument('purchase-contract'),
  getRefundPolicy: getDocument('refund-policy'),
  getMaintainPolicy: getDocument('maintain-policy'),
  getLitigationProcess: getDocument('litigation-process'),
  getAgeConfirmation: getDocument('age-confirmation'),
  getAnnouncement: getDocument('announcement'),
  getSubscription: getDocument('subscription'),
};
