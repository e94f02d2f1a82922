/*
 * Starts the widgets with one set without language or widgets, which selectWidgetSet filters out.
 */
import type { HomePageWidgetSet } from '#app/api/cms/types';
import { DataSlice, initialSlice } from '#app/core/store/data-slice';

export type WidgetsState = DataSlice<HomePageWidgetSet[]>;

export const initialWidgetsState: WidgetsState = initialSlice<HomePageWidgetSet[]>([
  { language: '', widgets: [] },
]);
