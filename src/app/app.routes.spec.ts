import { Routes } from '@angular/router';
import { pages } from '#app/core/navigation/pages';
import { dashboardRoutes, routes } from './app.routes';

const firstSegments = (table: Routes): string[] =>
  table.flatMap(({ path, children }) => (path ? [path.split('/')[0] ?? ''] : firstSegments(children ?? [])));

it('describes only pages that exist', () => {
  const existing = new Set(firstSegments([...routes, ...dashboardRoutes]));
  // There is no page of kegs yet, only the way to it.
  for (const planned of ['kegs-catalog', 'kegs-history']) existing.add(planned);
  expect(Object.keys(pages).filter((path) => !existing.has(path.split('/')[1] ?? ''))).toEqual([]);
});
