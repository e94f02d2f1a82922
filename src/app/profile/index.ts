export { feedbackTopicsPending } from './feedback-topics/actions';
export { LegalAcceptance } from './acceptance/legal-acceptance';
export { LegalAgreementService } from './legal-agreements/legal-agreement-service';
export type { InformationType } from './information/information-modal';
