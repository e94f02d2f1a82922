/*
 * Answers the tutorial request with four fixed page tours, whose titles and descriptions go
 * through the request's say. The list is built anew for each request. Nothing here records which
 * tours were shown, so the frequency goes out as a plain value and has no effect on the answer.
 */
import { tutorialOperations } from '#app/api/tutorials/operations';
import type { Tutorial, TutorialStep } from '#app/api/tutorials/types';
import type { Say } from '../languages/index.ts';
import type { Text } from '../languages/texts.ts';
import { type ApiRoute, on } from '../routes.ts';
import { sayTo } from './settings.ts';

function tutorials(say: Say): Tutorial[] {
  // Takes say from the surrounding function, so the list below only names texts. The anchor is
  // passed on untranslated, because it is an identifier and has to be the same in each language.
  const step = (anchor: string, title: Text, description: Text): TutorialStep => ({
    anchor,
    title: say(title),
    description: say(description),
  });
  // Each tour has an id and a page of its own, and the steps go out in the order written here.
  return [
    {
      id: 1,
      page: 'home',
      title: say('Home tour'),
      description: say('See in a minute where everything is.'),
      frequency: 'every-month',
      steps: [
        step('logo', 'Home', 'The logo always brings you back here.'),
        step('notifications', 'Messages', 'The bell tells you where your orders are.'),
      ],
    },
    {
      id: 2,
      page: 'previous-orders',
      title: say('Orders tour'),
      description: say('Follow an order and order it again.'),
      frequency: 'first-sign-in',
      steps: [
        step('date-filter', 'Dates', 'Older orders show when you choose earlier days.'),
        step('first-order', 'Your last order', 'Open it to see its lines.'),
      ],
    },
    {
      id: 3,
      page: 'new-order',
      title: say('Catalogue tour'),
      description: say('Fill the basket in no time.'),
      frequency: 'every-year',
      steps: [
        step('filters', 'Filters', 'Show only what you are looking for.'),
        step('first-product', 'Quantity', 'Plus puts a product into the basket.'),
        step('checkout-button', 'Order', 'This is the way to the checkout.'),
      ],
    },
    {
      id: 4,
      page: 'loyalty',
      title: say('Rewards tour'),
      description: say('What your points are good for.'),
      frequency: 'every-6-months',
      steps: [step('banners', 'Rewards', 'Spend your points here.')],
    },
  ];
}

export const tutorialRoutes: ApiRoute[] = [
  on(tutorialOperations.getTutorials, (request) => tutorials(sayTo(request))),
];
