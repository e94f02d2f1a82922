import { RouterStateSnapshot } from '@angular/router';
import { createFeatureSelector, createSelector } from '@ngrx/store';
import { RouterReducerState, RouterStateSerializer } from '@ngrx/router-store';

export interface RouterUrlState {
  url: string;
}

/** The store needs the URL only; the framework's own snapshot cannot be stored. */
export class RouterUrlSerializer implements RouterStateSerializer<RouterUrlState> {
  serialize({ url }: RouterStateSnapshot): RouterUrlState {
    return { url };
  }
}

const selectRouter = createFeatureSelector<RouterReducerState<RouterUrlState> | undefined>('router');

/** The page that is shown, or, while guards run, the page that is asked for. */
export const routerUrlSelector = createSelector(selectRouter, (router) => router?.state?.url ?? '');
