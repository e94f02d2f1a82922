export * from './cart-disclaimer';
export * from './faq/faq';
export * from './agreements/legal-agreement-service';
export type { InformationType } from './information/information-modal';
