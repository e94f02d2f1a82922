import { feedbackOperations } from '#app/api/feedback/operations';
import { type ApiRoute, on } from '../routes.ts';
import { ownSettings } from './settings.ts';

const topics: Record<string, string[]> = {
  'en-US': ['My order', 'Delivery', 'Invoice and payment', 'Something else'],
  'cs-CZ': ['Moje objednávka', 'Doručení', 'Faktura a platba', 'Něco jiného'],
  'ar-EG': ['طلبي', 'التوصيل', 'الفاتورة والدفع', 'موضوع آخر'],
};

export const feedbackRoutes: ApiRoute[] = [
  on(
    feedbackOperations.getTopics,
    ({ state, account }) => topics[ownSettings(state, account.user.userName).currentLanguage.code] ?? [],
  ),
  // Whoever wants to see the message finds it in the log of requests.
  on(feedbackOperations.addFeedback, () => ({})),
];
