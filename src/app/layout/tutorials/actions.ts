/*
 * Declares the store actions for loading the tutorials, walking through one and requesting one by
 * id; the reducer turns them into state.
 */
import { createAction } from '@ngrx/store';
import type { Tutorial, TutorialStep } from '#app/api/tutorials/types';
import { withPayload } from '#app/core/store/operators';

export const tutorialsPending = createAction('TUTORIALS_PENDING');
export const tutorialsFetched = createAction('TUTORIALS_FETCHED', withPayload<Tutorial[]>);
/**
 * False also drops the current tutorial and step in the reducer; true leaves them as they are.
 */
export const tutorialsStarted = createAction('TUTORIALS_STARTED', withPayload<boolean>);
export const tutorialsSetCurrent = createAction('TUTORIALS_SET_CURRENT', withPayload<Tutorial>);
export const tutorialsSetCurrentStep = createAction('TUTORIALS_SET_CURRENT_STEP', withPayload<TutorialStep>);
export const showTutorialWithId = createAction('SHOW_TUTORIALWITHID', withPayload<Tutorial['id']>);
export const clearTutorialWithId = createAction('CLEAR_TUTORIALWITHID');
