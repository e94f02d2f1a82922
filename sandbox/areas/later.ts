import { salesIncentiveOperations } from '#app/api/sales-incentive/operations';
import { type ApiRoute, on } from '../routes.ts';

/** The smallest valid replies for areas whose screens are still to come. Each moves to a file of its own then. */
export const laterRoutes: ApiRoute[] = [on(salesIncentiveOperations.getSdipStatistics, () => null)];
