/*
 * Describes the request for an outlet's statistics of one quarter; callers must allow for null.
 */
import { post } from '#app/api/operation';
import type { SdipStatistics, SdipStatisticsRequest } from './types';

export const salesIncentiveOperations = {
  getSdipStatistics: post<SdipStatistics | null, SdipStatisticsRequest>('/storefrontapi/kav/sdip', {
    body: true,
  }),
};
