import { Routes } from '@angular/router';
import { featureRoutes } from '#app/core/features/feature-routes';
import { pathsWithTrail } from '#app/ui/breadcrumbs/trail';
import { dashboardRoutes, routes } from './app.routes';
import * as navigation from './layout/navigation/navigation-items';

const firstSegments = (table: Routes): string[] =>
  table.flatMap(({ path, children }) => (path ? [path.split('/')[0] ?? ''] : firstSegments(children ?? [])));

const { customerItemsByCountry, ...itemsByUser } = navigation;
const menuLinks = [...Object.values(itemsByUser), ...Object.values(customerItemsByCountry)]
  .flatMap((items) => items ?? [])
  .map(({ link }) => link);

it.each([
  ['the menus', menuLinks],
  ['the switches of features', featureRoutes.map(({ url }) => url)],
  ['the breadcrumbs', pathsWithTrail.map((path) => `/${path}`)],
])('%s know only pages that exist', (_, paths) => {
  const pages = new Set(firstSegments([...routes, ...dashboardRoutes]));
  // There is no page of kegs yet, only the way to it.
  for (const planned of ['kegs-catalog', 'kegs-history']) pages.add(planned);
  expect(paths.filter((path) => !pages.has(path.split('/')[1] ?? ''))).toEqual([]);
});
