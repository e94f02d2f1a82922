/*
 * Serves sample figures for sales incentives and off-invoice promotions. Nothing is stored: each
 * request builds its data anew, with texts in the reader's language from sayTo and dates counted
 * from the present moment. Programs lead to promotions through programId, and a promotion's id
 * leads to its details. The lists are filtered by whether their end date has passed, while the
 * incentive figures follow the quarter and year in the request.
 */
import { marketingOperations } from '#app/api/marketing/operations';
import { salesIncentiveOperations } from '#app/api/sales-incentive/operations';
import type { SdipStatisticsByGroupDetail } from '#app/api/sales-incentive/types';
import type { Say } from '../languages/index.ts';
import { type ApiRoute, on, Refusal } from '../routes.ts';
import { sayTo } from './settings.ts';

const day = 24 * 60 * 60 * 1000;
/**
 * A negative number gives a past date. As the clock is read on each call, running samples stay
 * running and ended ones stay ended, however long the process lives.
 */
const inDays = (days: number): string => new Date(Date.now() + days * day).toISOString();

/**
 * The two amounts, 40 and 60, add up to the 100 that the statistics give for the whole group, so
 * change them together.
 */
const ales = (say: Say): SdipStatisticsByGroupDetail[] => [
  { brandGroup: 'Halden Wheat', unitType: say('Bottle'), unitName: say('{} l', 0.5), actual: 40, images: [] },
  { brandGroup: 'Ferrow Pale Ale', unitType: say('Keg'), unitName: say('{} l', 30), actual: 60, images: [] },
];

/**
 * The first two end in the future and g3 ended 30 days ago, which gives both sides of the status
 * filter something to show.
 */
const programs = (say: Say) => [
  { id: 'g1', shortDescription: say('Spring in the beer garden'), from: inDays(-20), to: inDays(12) },
  { id: 'g2', shortDescription: say('Ales of the month'), from: inDays(-5), to: inDays(25) },
  { id: 'g3', shortDescription: say('Winter warmers'), from: inDays(-120), to: inDays(-30) },
];
/**
 * Each programId has to match an id in programs. Here g1 has two promotions, g3 has one and g2 has
 * none, and the periods repeat those of their program.
 */
const promotions = (say: Say) => [
  {
    id: 'r1',
    programId: 'g1',
    shortDescription: say('Buy {} crates', 10),
    accumulationFrom: inDays(-20),
    accumulationTo: inDays(12),
  },
  {
    id: 'r2',
    programId: 'g1',
    shortDescription: say('Show the fridge'),
    accumulationFrom: inDays(-20),
    accumulationTo: inDays(12),
  },
  {
    id: 'r3',
    programId: 'g3',
    shortDescription: say('Dark kegs'),
    accumulationFrom: inDays(-120),
    accumulationTo: inDays(-30),
  },
];

/**
 * The comparison of dates binds tighter than ===, so this asks whether "is active wanted" equals
 * "ends later than now". With Active, an end 12 days ahead passes and one 30 days back does not;
 * any other status, or none, turns that round. The start date plays no part.
 */
const isIn = (status: string | null, end: string): boolean =>
  (status === 'Active') === Date.parse(end) > Date.now();

/** What to buy, and what comes with it. */
const slab = (say: Say, step: number, crates: number, free: number) => ({
  slabCode: say('Step {}', step),
  slabDescription: `${say('Buy {} crates', crates)}::${say('Get {}', free)}`,
});

/** What the dashboards read. */
export const performanceRoutes: ApiRoute[] = [
  on(salesIncentiveOperations.getSdipStatistics, (request) => {
    // The quarter is counted from 1, and the sums below rely on that.
    const { quarter, year } = request.body;
    const say = sayTo(request);
    // Months follow from the quarter: quarter 2 gives 4, 5 and 6, with 40, 80 and 120 making the
    // total of 240. The incentives go back four quarters and cross into the year before where
    // needed: from quarter 1, one step back is (1 - 1 + 3) % 4 + 1 = 4 of the previous year. One
    // month and one quarter have a target of 0, so readers of these figures meet that case too.
    return {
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
          group: say('Ales'),
          actual: 100,
          target: 120,
          pecentage: 0.8333,
          lastUpdatedDate: inDays(-1),
          sdipStatisticsByGroupDetails: ales(say),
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
    };
  }),
  on(marketingOperations.getOffInvoicePrograms, (request) => {
    // The count is taken after filtering, so it matches the list that is sent.
    const found = programs(sayTo(request)).filter(({ to }) => isIn(request.query.get('PromotionStatus'), to));
    return { kavOffInvoicePrograms: found, totalCount: found.length };
  }),
  on(marketingOperations.getOffInvoicePromotions, (request) => {
    const { query } = request;
    // Both conditions must hold. Without a ProgramId the query gives null, which equals no
    // program's id, and the list is empty.
    const found = promotions(sayTo(request)).filter(
      ({ accumulationTo, programId }) =>
        programId === query.get('ProgramId') && isIn(query.get('PromotionStatus'), accumulationTo),
    );
    return { kavOffInvoicePromotions: found, totalCount: found.length };
  }),
  on(marketingOperations.getOffInvoicePromotionDetails, (request) => {
    const say = sayTo(request);
    const promotion = promotions(say).find(({ id }) => id === request.query.get('promotionId'));
    // A missing id ends here as well, since null matches no promotion.
    if (!promotion) throw new Refusal(404);
    // One sample stands for the display kind, which has a visit result but no accumulations or
    // payments; the others are regular and have it the other way round.
    const isDisplay = promotion.id === 'r2';
    // Descriptions of slabs carry two texts in one string, parted by "::", here as in the slab
    // helper. Both parts have to be kept when a text changes.
    return {
      desc: promotion.shortDescription,
      promotionEndInDays: 12,
      type: isDisplay ? 'Display' : 'Regular',
      enrollment: isDisplay ? 'YES' : 'no',
      slabCode: say('Fridge'),
      slabDescription: `${say('Our brands at eye level.')}::${say('All year.')}`,
      slabDetails: [slab(say, 1, 10, 1), slab(say, 2, 20, 3)],
      outletTarget: say('{} crates', 20),
      accumulations: isDisplay
        ? []
        : [{ productName: 'Ferrow Pale Ale', actualUOM: say('Crate'), actualQuantity: 4 }],
      accumulationTo: promotion.accumulationTo,
      displayResult: isDisplay ? say('Two of three visits') : '',
      benefitAchievement: say('One crate'),
      payments: isDisplay ? undefined : { status: 'APPROVED' },
    };
  }),
];
