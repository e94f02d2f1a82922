import { priceOperations } from '#app/api/prices/operations';
import type { PriceJobError, PriceJobResult, PricelistRow } from '#app/api/prices/types';
import { workbook } from '../files.ts';
import { type ApiRoute, on, Refusal } from '../routes.ts';
import type { State } from '../state.ts';

interface PriceJob {
  errors?: PriceJobError[];
  isLatest?: boolean;
  /** So often it says that it is not ready yet. */
  waits: number;
}

export interface PricesState {
  priceJobs: Record<string, PriceJob>;
  /** For the jobs to come. */
  priceJobWaits: number;
}

export const seedPrices = (): PricesState => ({ priceJobs: {}, priceJobWaits: 2 });

function start(state: State, job: Partial<PriceJob> = {}): PriceJobResult {
  const jobId = `j${Object.keys(state.priceJobs).length + 1}`;
  state.priceJobs[jobId] = { waits: state.priceJobWaits, ...job };
  return { jobId, pending: true };
}

const outlets = [
  ['SEM-1001', 'The Golden Cask', 'Pubs'],
  ['SEM-1002', 'Harbour Bar', 'Bars'],
  ['SEM-1003', 'Grand Hall', 'Events'],
  ['SEM-1004', 'Corner Kiosk', 'Shops'],
] as const;

const pricelist = ({ productAvailabilities }: State): PricelistRow[] =>
  outlets.map(([outletOuterId, outletName, outletType], index) => ({
    outletOuterId,
    outletName,
    outletUserGroup: index % 2 ? 'SubDistributors' : 'Outlets',
    outletType,
    prices: productAvailabilities.map(({ priceForAllCustomers, productName, sku }) => ({
      productSku: sku,
      productName,
      listPrice: (priceForAllCustomers ?? 0) / 100 + index,
    })),
  }));

const jobOf = ({ priceJobs }: State, id = ''): PriceJob => {
  const job = priceJobs[id];
  if (!job) throw new Refusal(404);
  return job;
};

/** What a file holds shows its name: "wrong" prices are refused at once, "late" ones by their job. */
export const priceRoutes: ApiRoute[] = [
  on(priceOperations.exportPricesTemplateFile, ({ state }) => start(state)),
  on(priceOperations.exportLatestPrices, ({ state }) => start(state, { isLatest: true })),
  on(priceOperations.importPrices, ({ body, state }) => {
    const [, name = ''] = /filename="(.*?)"/.exec(String(body)) ?? [];
    const errors = [{ code: 'wrong-sku', label: 'SKU-9' }];
    if (name.includes('wrong')) return { errors };
    return {
      ...start(state, name.includes('late') ? { errors } : {}),
      pricelistRows: pricelist(state),
    };
  }),
  on(priceOperations.getExportImportStatus, ({ path, state }) => {
    const job = jobOf(state, path['jobId']);
    if (job.waits-- > 0) return { pending: true };
    return job.errors ? { errors: job.errors } : { succeeded: true };
  }),
  on(priceOperations.getJobFile, ({ path, state }) => {
    const { isLatest } = jobOf(state, path['jobId']);
    const rows = state.productAvailabilities.map(({ priceForAllCustomers, productName, sku }) => [
      sku,
      productName,
      isLatest ? (priceForAllCustomers ?? 0) / 100 : '',
    ]);
    return workbook([['SKU', 'Product', 'Price'], ...rows]);
  }),
  on(priceOperations.updateProductPrices, ({ body, state }) => {
    const changed = new Map(body.map((update) => [update.productId, update]));
    state.productAvailabilities = state.productAvailabilities.map((record) => ({
      ...record,
      ...changed.get(record.productId),
    }));
    return {};
  }),
];
