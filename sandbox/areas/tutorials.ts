import { tutorialOperations } from '#app/api/tutorials/operations';
import type { Tutorial } from '#app/api/tutorials/types';
import { type ApiRoute, on } from '../routes.ts';

export interface TutorialsState {
  tutorials: Tutorial[];
}

export const seedTutorials = (): TutorialsState => ({
  tutorials: [
    {
      id: 1,
      page: 'home',
      title: 'Home tour',
      description: 'See in a minute where everything is.',
      frequency: 'every-month',
      steps: [
        { anchor: 'logo', title: 'Home', description: 'The logo always brings you back here.' },
        {
          anchor: 'notifications',
          title: 'Messages',
          description: 'The bell tells you where your orders are.',
        },
      ],
    },
    {
      id: 2,
      page: 'previous-orders',
      title: 'Orders tour',
      description: 'Follow an order and order it again.',
      frequency: 'first-sign-in',
      steps: [
        {
          anchor: 'date-filter',
          title: 'Dates',
          description: 'Older orders show when you choose earlier days.',
        },
        { anchor: 'first-order', title: 'Your last order', description: 'Open it to see its lines.' },
      ],
    },
    {
      id: 3,
      page: 'new-order',
      title: 'Catalogue tour',
      description: 'Fill the basket in no time.',
      frequency: 'every-year',
      steps: [
        { anchor: 'filters', title: 'Filters', description: 'Show only what you are looking for.' },
        { anchor: 'first-product', title: 'Quantity', description: 'Plus puts a product into the basket.' },
        { anchor: 'checkout-button', title: 'Order', description: 'This is the way to the checkout.' },
      ],
    },
    {
      id: 4,
      page: 'loyalty',
      title: 'Rewards tour',
      description: 'What your points are good for.',
      frequency: 'every-6-months',
      steps: [{ anchor: 'banners', title: 'Rewards', description: 'Spend your points here.' }],
    },
  ],
});

export const tutorialRoutes: ApiRoute[] = [
  on(tutorialOperations.getTutorials, ({ state }) => state.tutorials),
];
