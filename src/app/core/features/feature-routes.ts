import { createSelector } from '@ngrx/store';
import { allPages } from '#app/core/navigation/pages';
import { selectFeatures } from '#app/core/settings/selectors';

const closablePages = allPages.flatMap(([url, { feature }]) => (feature ? [{ url, ...feature }] : []));

/** Only a feature that the server lists as off closes its routes; one that it does not list leaves them open. */
const selectInactiveNames = createSelector(selectFeatures, (features) =>
  features.filter((feature) => !feature.isActive).map((feature) => feature.name),
);

export const selectFeatureRedirects = createSelector(selectInactiveNames, (inactive) =>
  inactive.flatMap((name) =>
    closablePages
      .filter((page) => page.name === name || page.needs === name)
      .map(({ url, redirect = '/' }) => ({ url, redirect })),
  ),
);

export const selectHiddenNavLinks = createSelector(selectInactiveNames, (inactive) =>
  inactive.flatMap((name) =>
    closablePages.filter((page) => page.name === name && !page.showNavLink).map(({ url }) => url),
  ),
);
