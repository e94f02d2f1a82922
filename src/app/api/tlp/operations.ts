/*
 * Describes the tlp requests; the latest statistics need no argument, while those of one program
 * post its programId as the body.
 */
import { get, post } from '#app/api/operation';
import type { TlpPhaseHistory, TlpStatistics } from './types';

const tlp = '/storefrontapi/kav/tlp';

export const tlpOperations = {
  getLatestTlpStatistics: get<TlpStatistics>(`${tlp}/latest`),
  getTlpPhaseHistory: get<TlpPhaseHistory>(`${tlp}/history`),
  getTlpStatistics: post<TlpStatistics, { programId: string }>(`${tlp}/statistics`, { body: true }),
};
