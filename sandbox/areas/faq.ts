/*
 * Serves a fixed list of questions and answers through a public route, as one flat list that holds
 * each question once per language of the country.
 */
import { faqOperations } from '#app/api/faq/operations';
import { inEachLanguage } from '../languages/index.ts';
import type { Text } from '../languages/texts.ts';
import { type ApiRoute, onPublic } from '../routes.ts';

/**
 * Answers are HTML fragments: the route puts them into a paragraph unescaped.
 */
const questions: [question: Text, answer: Text][] = [
  ['When will my order arrive?', 'On the day that you choose at checkout.'],
  ['Can I still change an order?', 'Yes, until the depot has packed it. Open it under <b>Orders</b>.'],
  ['How do I return empties?', 'Add them to your next order. The driver takes them along.'],
];

export const faqRoutes: ApiRoute[] = [
  onPublic(faqOperations.getFaqItems, ({ state }) =>
    questions.flatMap(([question, answer]) =>
      inEachLanguage(state.country, (say) => ({ question: say(question), answer: `<p>${say(answer)}</p>` })),
    ),
  ),
];
