/*
 * Makes up a report on 45 outlets, nine places with five kinds each, by arithmetic on their row
 * and column, so the same period gives the same quantities again. The route turns the dates of the
 * query into a number of days, builds all outlets for it, then filters them by keyword and cuts
 * out one page.
 */
import { distributorOperations } from '#app/api/distributor/operations';
import type { OrderChannelTotals, OutletOrderStatistics } from '#app/api/distributor/types';
import type { Say } from '../languages/index.ts';
import type { Text } from '../languages/texts.ts';
import { type ApiRoute, on } from '../routes.ts';
import { sayTo } from './settings.ts';

const pageSize = 20;
export const outletKinds = ['Bar', 'Shop', 'Restaurant', 'Kiosk', 'Hotel'] as const satisfies Text[];
const places = [
  'Harbour {}',
  'Market {}',
  'Mill {}',
  'Station {}',
  'Bridge {}',
  'Castle {}',
  'Garden {}',
  'Corner {}',
  'River {}',
] as const satisfies Text[];

const totals = (online: number, offline: number): OrderChannelTotals => ({
  onlineOrderStatistics: { totalQuantity: online },
  offlineOrderStatistics: { totalQuantity: offline },
  totalOrderStatistics: { totalQuantity: online + offline },
});

/** The third outlet orders nothing, and so has no share of anything. */
const outletsIn = (days: number, say: Say): OutletOrderStatistics[] =>
  places.flatMap((place, row) =>
    outletKinds.map((kind, column) => {
      // For row 1, column 0 and 7 days this is 7 * (1 + 7), so 56 cases.
      const cases = row + column === 2 ? 0 : days * (1 + ((row * 7 + column * 3) % 9));
      // The online share goes in quarters from none to all: those 56 cases split into 14 online
      // and 42 offline.
      const online = Math.round((cases * ((row + column) % 5)) / 4);
      return {
        externalOutletId: `SEM-${2001 + row * outletKinds.length + column}`,
        outletName: say(place, say(kind)),
        outletType: say(kind),
        setPrice: column % 2 === 0,
        ...totals(online, cases - online),
      };
    }),
  );

export const distributorReportRoutes: ApiRoute[] = [
  on(distributorOperations.getDistributorOrdersStatistics, (request) => {
    const { query } = request;
    const [start, end] = ['StartDate', 'EndDate'].map((name) => new Date(query.get(name) ?? '').getTime());
    // Rounding absorbs the hour that a clock change adds or takes away.
    const all = outletsIn(Math.round(((end ?? 0) - (start ?? 0)) / 86_400_000), sayTo(request));
    const keyword = query.get('OutletKeyword')?.toLowerCase() ?? '';
    const found = all.filter(({ outletName }) => outletName.toLowerCase().includes(keyword));
    // Sums cover all outlets, so a keyword narrows the list and its counts but not these totals.
    const sum = (name: 'onlineOrderStatistics' | 'offlineOrderStatistics') =>
      all.reduce((total, outlet) => total + outlet[name].totalQuantity, 0);
    // Pages count from 0, so page 2 starts at outlet 40; without a page the first one is sent.
    const first = Number(query.get('Page')) * pageSize;
    return {
      outletOrderStatistics: found.slice(first, first + pageSize),
      totalOrderStatistics: totals(sum('onlineOrderStatistics'), sum('offlineOrderStatistics')),
      totalOutlets: found.length,
      totalOutletsSetProductPrice: found.filter(({ setPrice }) => setPrice).length,
    };
  }),
];
