/*
 * Reads single fields from the tutorials data; a change to one field leaves the results for the
 * others identical, so their readers are not notified.
 */
import { createSelector } from '@ngrx/store';
import { tutorialsFeature } from './reducer';

const selectTutorialsData = createSelector(
  tutorialsFeature.selectTutorialsState,
  (tutorials) => tutorials.data,
);

export const selectTutorials = createSelector(selectTutorialsData, (data) => data.tutorials);
export const selectCurrentStep = createSelector(selectTutorialsData, (data) => data.currentStep);
export const selectShowTutorialWithId = createSelector(
  selectTutorialsData,
  (data) => data.showTutorialWithId,
);
