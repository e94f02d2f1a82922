/*
 * Describes the single GET request, without parameters, that lists the tutorials.
 */
import { get } from '#app/api/operation';
import type { Tutorial } from './types';

export const tutorialOperations = {
  getTutorials: get<Tutorial[]>('/storefrontapi/kav/tutorials'),
};
