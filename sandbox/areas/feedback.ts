import { feedbackOperations } from '#app/api/feedback/operations';
import { type ApiRoute, on } from '../routes.ts';
import { sayTo } from './settings.ts';

const topics = ['My order', 'Delivery', 'Invoice and payment', 'Something else'] as const;

export const feedbackRoutes: ApiRoute[] = [
  on(feedbackOperations.getTopics, (request) => {
    const say = sayTo(request);
    return topics.map((topic) => say(topic));
  }),
  // Whoever wants to see the message finds it in the log of requests.
  on(feedbackOperations.addFeedback, () => ({})),
];
