export { feedbackTopicsPending } from './feedback-topics/actions';
export { FaqModal } from './faq/faq-modal';
export { LegalAcceptance } from './acceptance/legal-acceptance';
export { LegalAgreementService } from './legal-agreements/legal-agreement-service';
export type { InformationType } from './information/information-modal';
