export { feedbackTopicsPending } from './feedback-topics/actions';
