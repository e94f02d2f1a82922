/*
 * Answers three loyalty requests from fixed data. The function running builds one complete set of
 * statistics, with its texts put through the request's say. The latest statistics are that set as
 * it stands, while the statistics of a single programme are the same set with an entry of past
 * laid over it. The handlers here keep nothing between requests.
 */
import { tlpOperations } from '#app/api/tlp/operations';
import type { TlpStatistics } from '#app/api/tlp/types';
import type { Say } from '../languages/index.ts';
import type { Text } from '../languages/texts.ts';
import { type ApiRoute, on } from '../routes.ts';
import { sayTo } from './settings.ts';

const picture = '/assets/static/images/bottle-lager.svg';

/**
 * The figure goes to say apart from its pattern '{} l', so one text serves both 0.3 and 0.5.
 */
const bottle = (say: Say, beer: Text, litres: number): string => `${say(beer)} ${say('{} l', litres)}`;

/**
 * A function and not a constant, because the names depend on say. The totals are written out, not
 * summed, so they have to be changed together with their items: 20,000 and 30,000 make the 50,000
 * for brand focus, and with 100,000 for sales and 0 for display that makes the 150,000 in
 * tracking. November's 225 lies between its targets of 200 and 250, December's 100 is still below
 * both.
 */
const running = (say: Say): TlpStatistics => ({
  schemeLevel: 'Month',
  lastUpdateTime: '2026-12-20T14:05:00Z',
  salesPercentagOverTarget: 62.5,
  sales: {
    tracking: {
      items: [
        {
          fromDate: '2026-11-01T00:00:00',
          toDate: '2026-11-30T00:00:00',
          totalSalesVolume: 225,
          minTarget: 200,
          maxTarget: 250,
        },
        {
          fromDate: '2026-12-01T00:00:00',
          toDate: '2026-12-31T00:00:00',
          isOngoing: true,
          totalSalesVolume: 100,
          minTarget: 200,
          maxTarget: 250,
        },
      ],
    },
    brandFocusSales: {
      items: [
        { date: '2026-12-01T00:00:00', isOngoing: true, brandFocus: 'Ferrow', brandFocusSalesVolumn: 12 },
      ],
    },
    productSales: {
      months: [
        {
          month: 11,
          brands: [
            {
              brandFamily: say('Dark'),
              items: [{ imageUrl: picture, productName: bottle(say, 'Dark', 0.5), salesVolumn: 7 }],
            },
            {
              brandFamily: say('Amber'),
              items: [{ imageUrl: picture, productName: bottle(say, 'Amber', 0.3), salesVolumn: 5 }],
            },
          ],
        },
        {
          month: 12,
          brands: [
            {
              brandFamily: say('Amber'),
              items: [{ imageUrl: picture, productName: bottle(say, 'Amber', 0.5), salesVolumn: 3 }],
            },
          ],
        },
      ],
    },
  },
  display: {
    items: [
      {
        fromDate: '2026-12-01T00:00:00',
        toDate: '2026-12-31T00:00:00',
        isOngoing: true,
        displayTier: 'A',
        displayTarget: 5,
        imageUrl: picture,
      },
    ],
  },
  incentive: {
    tracking: { totalIncentive: 150_000, paymentStatus: 0 },
    salesIncentive: {
      totalSalesIncentive: 100_000,
      items: [{ date: '2026-11-01T00:00:00', isAchieved: true, incentive: 100_000 }],
    },
    brandFocusIncentive: {
      totalBrandFocusIncentive: 50_000,
      items: [
        { date: '2026-11-01T00:00:00', brandFocus: 'Ferrow', incentive: 20_000 },
        { date: '2026-12-01T00:00:00', brandFocus: 'Ferrow', incentive: 30_000 },
      ],
    },
    displayIncentive: {
      totalDisplayIncentive: 0,
      items: [{ date: '2026-11-01T00:00:00', isAchieved: false, incentive: 0 }],
    },
  },
});

/**
 * Holds only what differs from running, by programme id. The entry is spread over the top level,
 * so a nested object given here would replace the whole one and not merge with it.
 */
const past: Record<string, Partial<TlpStatistics>> = {
  p3: { schemeLevel: 'CHALLENGE' },
  p2: { display: null },
};

/** The loyalty programme. */
export const tlpRoutes: ApiRoute[] = [
  on(tlpOperations.getLatestTlpStatistics, (request) => running(sayTo(request))),
  on(tlpOperations.getTlpPhaseHistory, () => ({
    programs: [
      { programId: 'p3', fromDate: '2025-11-01T00:00:00', toDate: '2026-01-31T00:00:00' },
      { programId: 'p2', fromDate: '2025-07-01T00:00:00', toDate: '2025-09-30T00:00:00' },
    ],
  })),
  on(tlpOperations.getTlpStatistics, (request) => {
    // An id without an entry in past gives undefined here and is answered with an empty object.
    const own = past[request.body.programId];
    // The entry must come last to win: p2 loses its display to null but keeps the scheme level
    // 'Month', and p3 keeps the display but becomes 'CHALLENGE'.
    return own ? { ...running(sayTo(request)), ...own } : {};
  }),
];
