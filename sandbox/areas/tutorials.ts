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
      steps: [{ anchor: 'first-order', title: 'Your last order', description: 'Open it to see its lines.' }],
    },
  ],
});

export const tutorialRoutes: ApiRoute[] = [
  on(tutorialOperations.getTutorials, ({ state }) => state.tutorials),
];
