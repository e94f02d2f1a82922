import { createFeatureSelector, createSelector } from '@ngrx/store';
import type { TutorialsState } from './state';

const selectTutorialsData = createSelector(
  createFeatureSelector<TutorialsState>('tutorials'),
  (tutorials) => tutorials.data,
);

export const selectTutorials = createSelector(selectTutorialsData, (data) => data.tutorials);
export const selectCurrentStep = createSelector(selectTutorialsData, (data) => data.currentStep);
export const selectShowTutorialWithId = createSelector(
  selectTutorialsData,
  (data) => data.showTutorialWithId,
);
