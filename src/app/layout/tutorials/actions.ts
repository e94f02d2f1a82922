import { createAction } from '@ngrx/store';
import type { Tutorial, TutorialStep } from '#app/api/tutorials/types';

export const tutorialsPending = createAction('TUTORIALS_PENDING');
export const tutorialsFetched = createAction('TUTORIALS_FETCHED', (payload: Tutorial[]) => ({ payload }));
export const tutorialsStarted = createAction('TUTORIALS_STARTED', (payload: boolean) => ({ payload }));
export const tutorialsSetCurrent = createAction('TUTORIALS_SET_CURRENT', (payload: Tutorial) => ({
  payload,
}));
export const tutorialsSetCurrentStep = createAction(
  'TUTORIALS_SET_CURRENT_STEP',
  (payload: TutorialStep) => ({ payload }),
);
export const showTutorialWithId = createAction('SHOW_TUTORIALWITHID', (payload: Tutorial['id']) => ({
  payload,
}));
export const clearTutorialWithId = createAction('CLEAR_TUTORIALWITHID');
