import { marketingOperations } from '#app/api/marketing/operations';
import { salesIncentiveOperations } from '#app/api/sales-incentive/operations';
import type { SdipStatisticsByGroupDetail } from '#app/api/sales-incentive/types';
import { type ApiRoute, on, Refusal } from '../routes.ts';

const day = 24 * 60 * 60 * 1000;
const inDays = (days: number): string => new Date(Date.now() + days * day).toISOString();

const amber: SdipStatisticsByGroupDetail[] = [
  { brandGroup: 'Halden Wheat', unitType: 'Bottle', unitName: '0.5 l', actual: 40, images: [] },
  { brandGroup: 'Ferrow Pale Ale', unitType: 'Keg', unitName: '30 l', actual: 60, images: [] },
];

const programs = [
  { id: 'g1', shortDescription: 'Spring in the beer garden', from: inDays(-20), to: inDays(12) },
  { id: 'g2', shortDescription: 'Ales of the month', from: inDays(-5), to: inDays(25) },
  { id: 'g3', shortDescription: 'Winter warmers', from: inDays(-120), to: inDays(-30) },
];
const promotions = [
  {
    id: 'r1',
    programId: 'g1',
    shortDescription: 'Buy 10 crates',
    accumulationFrom: inDays(-20),
    accumulationTo: inDays(12),
  },
  {
    id: 'r2',
    programId: 'g1',
    shortDescription: 'Show the fridge',
    accumulationFrom: inDays(-20),
    accumulationTo: inDays(12),
  },
  {
    id: 'r3',
    programId: 'g3',
    shortDescription: 'Dark kegs',
    accumulationFrom: inDays(-120),
    accumulationTo: inDays(-30),
  },
];

const isIn = (status: string | null, end: string): boolean =>
  (status === 'Active') === Date.parse(end) > Date.now();

/** What the dashboards read. */
export const performanceRoutes: ApiRoute[] = [
  on(salesIncentiveOperations.getSdipStatistics, ({ body: { quarter, year } }) => ({
    quarter,
    year,
    pecentage: 0.8766,
    daysLeft: 12,
    sdipStatisticsByVolumes: [1, 2, 3].map((month) => ({
      month: (quarter - 1) * 3 + month,
      actual: 40 * month,
      target: month === 3 ? 0 : 60,
      pecentage: (40 * month) / 60,
    })),
    totalActualByMonths: 240,
    sdipStatisticsByGroups: [
      {
        group: 'Ales',
        actual: 100,
        target: 120,
        pecentage: 0.8333,
        lastUpdatedDate: inDays(-1),
        sdipStatisticsByGroupDetails: amber,
      },
    ],
    totalActualByGroups: 100,
    sdipStatisticsByIncentives: [1, 2, 3, 4].map((back) => ({
      quarter: ((quarter - back + 3) % 4) + 1,
      year: quarter > back ? year : year - 1,
      actual: 70 * back,
      target: back === 3 ? 0 : 100,
      archievedStatus: 70 * back >= 100,
      incentive: 500_000,
    })),
  })),
  on(marketingOperations.getOffInvoicePrograms, ({ query }) => {
    const found = programs.filter(({ to }) => isIn(query.get('PromotionStatus'), to));
    return { kavOffInvoicePrograms: found, totalCount: found.length };
  }),
  on(marketingOperations.getOffInvoicePromotions, ({ query }) => {
    const found = promotions.filter(
      ({ accumulationTo, programId }) =>
        programId === query.get('ProgramId') && isIn(query.get('PromotionStatus'), accumulationTo),
    );
    return { kavOffInvoicePromotions: found, totalCount: found.length };
  }),
  on(marketingOperations.getOffInvoicePromotionDetails, ({ query }) => {
    const promotion = promotions.find(({ id }) => id === query.get('promotionId'));
    if (!promotion) throw new Refusal(404);
    const isDisplay = promotion.id === 'r2';
    return {
      desc: promotion.shortDescription,
      promotionEndInDays: 12,
      type: isDisplay ? 'Display' : 'Regular',
      enrollment: isDisplay ? 'YES' : 'no',
      slabCode: 'Fridge',
      slabDescription: 'Our brands at eye level.::All year.',
      slabDetails: [
        { slabCode: 'Step 1', slabDescription: 'Buy 10 crates::Get 1' },
        { slabCode: 'Step 2', slabDescription: 'Buy 20 crates::Get 3' },
      ],
      outletTarget: '20 crates',
      accumulations: isDisplay
        ? []
        : [{ productName: 'Ferrow Pale Ale', actualUOM: 'Crate', actualQuantity: 4 }],
      accumulationTo: promotion.accumulationTo,
      displayResult: isDisplay ? 'Two of three visits' : '',
      benefitAchievement: '1 crate',
      payments: isDisplay ? undefined : { status: 'APPROVED' },
    };
  }),
];
