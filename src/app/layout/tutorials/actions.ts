import { createAction } from '@ngrx/store';
import type { Tutorial, TutorialStep } from '#app/api/tutorials/types';

export const TutorialsActionType = {
  TUTORIALS_PENDING: 'TUTORIALS_PENDING',
  TUTORIALS_FETCHED: 'TUTORIALS_FETCHED',
  TUTORIALS_STARTED: 'TUTORIALS_STARTED',
  TUTORIALS_SET_CURRENT: 'TUTORIALS_SET_CURRENT',
  TUTORIALS_SET_CURRENT_STEP: 'TUTORIALS_SET_CURRENT_STEP',
  SHOW_TUTORIALWITHID: 'SHOW_TUTORIALWITHID',
  CLEAR_TUTORIALWITHID: 'CLEAR_TUTORIALWITHID',
} as const;

const Type = TutorialsActionType;

export const tutorialsPending = createAction(Type.TUTORIALS_PENDING);
export const tutorialsFetched = createAction(Type.TUTORIALS_FETCHED, (payload: Tutorial[]) => ({ payload }));
export const tutorialsStarted = createAction(Type.TUTORIALS_STARTED, (payload: boolean) => ({ payload }));
export const tutorialsSetCurrent = createAction(Type.TUTORIALS_SET_CURRENT, (payload: Tutorial) => ({
  payload,
}));
export const tutorialsSetCurrentStep = createAction(
  Type.TUTORIALS_SET_CURRENT_STEP,
  (payload: TutorialStep) => ({ payload }),
);
export const showTutorialWithId = createAction(Type.SHOW_TUTORIALWITHID, (payload: Tutorial['id']) => ({
  payload,
}));
export const clearTutorialWithId = createAction(Type.CLEAR_TUTORIALWITHID);
