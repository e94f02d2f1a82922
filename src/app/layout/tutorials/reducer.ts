/*
 * Keeps the tutorials, the current one with its step, and the requested id in one data slice,
 * replacing state objects instead of changing them.
 */
import { createFeature, createReducer, on } from '@ngrx/store';
import { loaded, loading } from '#app/core/store/data-slice';
import * as tutorials from './actions';
import { initialTutorialsState, TutorialsData, TutorialsState } from './state';

/**
 * Lays the given fields over the present data, so that setting currentStep, for example, keeps the
 * loaded tutorials.
 */
const withData = (state: TutorialsState, data: Partial<TutorialsData>): TutorialsState =>
  loaded(state, { ...state.data, ...data });

/**
 * Stopping clears the current tutorial and step in the same update, so no reader sees one without
 * the other. The list and the requested id survive it.
 */
export const tutorialsReducer = createReducer(
  initialTutorialsState,
  on(tutorials.tutorialsPending, (state): TutorialsState => loading(state)),
  on(tutorials.tutorialsFetched, (state, { payload }): TutorialsState =>
    withData(state, { tutorials: payload }),
  ),
  on(tutorials.tutorialsStarted, (state, { payload: isStarted }): TutorialsState => ({
    ...state,
    data: {
      ...state.data,
      ...(isStarted ? {} : { currentTutorial: null, currentStep: null }),
      isStarted,
    },
  })),
  on(tutorials.tutorialsSetCurrent, (state, { payload }): TutorialsState =>
    withData(state, { currentTutorial: payload }),
  ),
  on(tutorials.tutorialsSetCurrentStep, (state, { payload }): TutorialsState =>
    withData(state, { currentStep: payload }),
  ),
  on(tutorials.showTutorialWithId, (state, { payload }): TutorialsState =>
    withData(state, { showTutorialWithId: payload }),
  ),
  on(tutorials.clearTutorialWithId, (state): TutorialsState => withData(state, { showTutorialWithId: '' })),
);

/**
 * createFeature derives selectTutorialsState from this name, and the selectors build on it.
 */
export const tutorialsFeature = createFeature({ name: 'tutorials', reducer: tutorialsReducer });
