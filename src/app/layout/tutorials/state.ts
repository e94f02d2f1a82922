import type { Tutorial, TutorialStep } from '#app/api/tutorials/types';
import { DataSlice, initialSlice } from '#app/core/store/data-slice';

export interface TutorialsData {
  /** Those of all pages, in the order in which they are offered. */
  tutorials: Tutorial[];
  currentTutorial: Tutorial | null;
  currentStep: TutorialStep | null;
  isStarted: boolean;
  /** Asked for in the list of tutorials; offered on its page even to users who have hidden tutorials. */
  showTutorialWithId: Tutorial['id'];
}

export type TutorialsState = DataSlice<TutorialsData>;

export const initialTutorialsState: TutorialsState = initialSlice<TutorialsData>({
  tutorials: [],
  currentTutorial: null,
  currentStep: null,
  isStarted: false,
  showTutorialWithId: '',
});
