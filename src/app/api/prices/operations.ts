/*
 * Describes the requests for distributor prices, including those that start a job, ask for its
 * status by jobId and fetch its file. The file comes as a Blob, whereas the job requests answer
 * with a PriceJobResult.
 */
import { get, post } from '#app/api/operation';
import type { PriceJobResult, ProductPriceUpdate } from './types';

/**
 * Also a full address by itself: updateProductPrices posts to it.
 */
const prices = '/storefrontapi/kav/distributor/prices';

/** Files of prices are made and read by jobs of the server. */
export const priceOperations = {
  exportPricesTemplateFile: post<PriceJobResult>(`${prices}/export/template`),
  exportLatestPrices: post<PriceJobResult>(`${prices}/export/latest`),
  importPrices: post<PriceJobResult, FormData>(`${prices}/import`, { body: true }),
  getExportImportStatus: get<PriceJobResult, string>(`${prices}/jobs/{jobId}/status`),
  getJobFile: post<Blob, { jobId: string; body: object }>(`${prices}/jobs/{jobId}/get-file`, {
    body: true,
    reply: 'file',
  }),
  updateProductPrices: post<unknown, ProductPriceUpdate[]>(prices, { body: true }),
};
