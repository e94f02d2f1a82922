export { cartDisclaimer } from './cart-disclaimer';
export { Faq } from './faq/faq';
export { LegalAgreementService } from './agreements/legal-agreement-service';
export type { InformationType } from './information/information-modal';
