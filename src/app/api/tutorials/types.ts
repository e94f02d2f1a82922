export type TutorialPage = 'home' | 'new-order' | 'previous-orders' | 'loyalty';

export type TutorialFrequency =
  'first-sign-in' | 'every-month' | 'every-2-months' | 'every-3-months' | 'every-6-months' | 'every-year';

export interface TutorialStep {
  /** The `data-kav-tutorial` attribute of the element that the step points at. */
  anchor: string;
  title: string;
  description: string;
}

export interface Tutorial {
  id: number | string;
  page: TutorialPage;
  title: string;
  description: string;
  frequency: TutorialFrequency;
  steps: TutorialStep[];
}
