/*
 * Lets a distributor export, import and edit product prices. Exports and imports are modelled as
 * jobs: start records one and returns its id, the status route reports it as pending a set number
 * of times, and the file route builds a workbook on request. An import is checked and applied at
 * once, before its job is reported as done. Imported and directly edited prices both pass through
 * setPrices, which keeps the availability records and the shop's products in step. Files hold
 * major units, the state holds minor ones.
 */
import { priceOperations } from '#app/api/prices/operations';
import type { PriceJobError, PriceJobResult, PricelistRow, ProductPriceUpdate } from '#app/api/prices/types';
import { minorUnits } from '../context.ts';
import { workbook } from '../files.ts';
import type { Say } from '../languages/index.ts';
import { type ApiRoute, on, Refusal } from '../routes.ts';
import type { State } from '../state.ts';
import type { Upload } from '../uploads.ts';
import { outletKinds } from './distributor-report.ts';
import { sayTo } from './settings.ts';

interface PriceJob {
  /**
   * Set when an imported file was refused; the status route hands them out once the waits are used
   * up.
   */
  errors?: PriceJobError[];
  /**
   * Tells the file route to fill in the current prices instead of leaving the column blank.
   */
  isLatest?: boolean;
  /** How often the job still says that it is not ready. */
  waits: number;
}

export interface PricesState {
  /**
   * Keyed by the ids that start makes from the number of jobs: j1, j2 and so on. Removing an entry
   * would make a later id collide with an existing one.
   */
  priceJobs: Record<string, PriceJob>;
  /** How often the jobs to come say that they are not ready. */
  priceJobWaits: number;
}

/**
 * With two waits, the first two status calls say pending and the third brings the outcome.
 */
export const seedPrices = (): PricesState => ({ priceJobs: {}, priceJobWaits: 2 });

/**
 * The current wait setting is copied into the job, so changing it later affects new jobs and not
 * those already begun.
 */
function start(state: State, job: Partial<PriceJob> = {}): PriceJobResult {
  const jobId = `j${Object.keys(state.priceJobs).length + 1}`;
  state.priceJobs[jobId] = { waits: state.priceJobWaits, ...job };
  return { jobId, pending: true };
}

const jobOf = ({ priceJobs }: State, id = ''): PriceJob => {
  // A missing id and an unknown one both end as 404.
  const job = priceJobs[id];
  if (!job) throw new Refusal(404);
  return job;
};

/** A line of the file: SKU, name and price. Who leaves a price out leaves it as it is. */
type PriceLine = [sku: string, name: string, price: number];

/**
 * The first row is taken as the heading and dropped. An empty price cell removes the line
 * altogether, so its SKU is not checked either.
 */
const readLines = ([, ...lines]: NonNullable<Upload['rows']>): PriceLine[] =>
  lines.flatMap(([sku, name, price]) => (price ? [[String(sku), String(name), Number(price)]] : []));

function errorsIn(lines: PriceLine[], { productAvailabilities }: State): PriceJobError[] {
  // Each line gives at most one error, and an unknown SKU is reported before a wrong price. Text
  // that is no number has become NaN, which is not above 0 and so counts as a wrong price.
  const known = new Set(productAvailabilities.map(({ sku }) => sku));
  return lines.flatMap(([label, , price]) => {
    if (!known.has(label)) return [{ code: 'wrong-sku', label }];
    return price > 0 ? [] : [{ code: 'wrong-price', label }];
  });
}

function importPrices(lines: PriceLine[], state: State): void {
  // Rounding is needed because 19.99 * 100 comes out just below 1999. If a SKU occurs twice, the
  // later line wins.
  const prices = new Map(lines.map(([sku, , price]) => [sku, Math.round(price * minorUnits(state))]));
  const updates = state.productAvailabilities.flatMap(({ productId, sku, priceForAllCustomers }) => {
    const price = prices.get(sku);
    // Products that the file does not name, or names with their present price, produce no update.
    const isNew = price !== undefined && price !== priceForAllCustomers;
    return isNew ? [{ productId, priceForAllCustomers: price, userGroupPrices: [] }] : [];
  });
  setPrices(updates, state);
}

/** What the distributor asks for a product is what outlets pay. A promotion takes off as much as before. */
function setPrices(updates: ProductPriceUpdate[], state: State): void {
  // Indexed by product so that each record finds its update directly; a record without one is
  // copied unchanged.
  const changed = new Map(updates.map((update) => [update.productId, update]));
  state.productAvailabilities = state.productAvailabilities.map((record) => ({
    ...record,
    ...changed.get(record.productId),
  }));
  for (const { productId, priceForAllCustomers, userGroupPrices } of updates) {
    const product = state.products[productId];
    const ofOutlets = userGroupPrices.find(({ userGroup }) => userGroup === 'Outlets')?.price;
    // A price for the Outlets group goes before the general one.
    const price = ofOutlets ?? priceForAllCustomers;
    // An update without a usable price, or for a product the shop does not hold, still changes the
    // availability record but no product.
    if (!product || !price) continue;
    // This must come before the list price is replaced, as it needs the old one. A list price of
    // 1000 sold at 800 and raised to 1200 gives 800 + 1200 - 1000 = 1000, still 200 off. Lowered
    // to 150 it would give -50, so the result stops at 0.
    product.salePrice = Math.max(0, product.salePrice + price - product.listPrice);
    product.listPrice = price;
  }
}

/** What each customer of the distributor pays by this file. */
function pricelist(lines: PriceLine[], { orders }: State, say: Say): PricelistRow[] {
  const prices = lines.map(([productSku, productName, listPrice]) => ({
    productSku,
    productName,
    listPrice,
  }));
  // Outlets are gathered from the orders, once per outer id. When names differ, the one from the
  // last order in the list stays.
  const outlets = new Map(orders.map(({ outletName, outletOuterId = '' }) => [outletOuterId, outletName]));
  return [...outlets].map(([outletOuterId, outletName], index) => ({
    outletOuterId,
    outletName,
    outletUserGroup: index % 2 ? 'SubDistributors' : 'Outlets',
    outletType: say(outletKinds[index % outletKinds.length] ?? 'Bar'),
    prices,
  }));
}

export const priceRoutes: ApiRoute[] = [
  on(priceOperations.exportPricesTemplateFile, ({ state }) => start(state)),
  on(priceOperations.exportLatestPrices, ({ state }) => start(state, { isLatest: true })),
  on(priceOperations.importPrices, (request) => {
    const { body, state } = request;
    const { name, rows } = body as unknown as Upload;
    // A file that was not read as a spreadsheet is answered directly, with no job to ask about.
    if (!rows) return { errors: [{ code: 'no-spreadsheet', label: name }] };
    const lines = readLines(rows);
    // One wrong line stops the whole file, and comes out while the job runs.
    const errors = errorsIn(lines, state);
    // Returning here keeps the import from running, so no price changes when any line is wrong.
    if (errors.length) return start(state, { errors });
    importPrices(lines, state);
    return { ...start(state), pricelistRows: pricelist(lines, state, sayTo(request)) };
  }),
  on(priceOperations.getExportImportStatus, ({ path, state }) => {
    const job = jobOf(state, path['jobId']);
    // The count is compared before it is lowered: 2 and 1 answer pending, 0 goes on to the result.
    // Later calls find it negative and keep getting the result.
    if (job.waits-- > 0) return { pending: true };
    return job.errors ? { errors: job.errors } : { succeeded: true };
  }),
  on(priceOperations.getJobFile, ({ path, state }) => {
    const { isLatest } = jobOf(state, path['jobId']);
    // Rows are made from the prices at the time of download, not from when the job began. A
    // template's blank price cells are skipped by readLines, so lines left unfilled change nothing
    // on import.
    const rows = state.productAvailabilities.map(({ priceForAllCustomers, productName, sku }) => [
      sku,
      productName,
      isLatest && priceForAllCustomers ? priceForAllCustomers / minorUnits(state) : '',
    ]);
    return workbook([['SKU', 'Product', 'Price'], ...rows]);
  }),
  on(priceOperations.updateProductPrices, ({ body, state }) => {
    setPrices(body, state);
    return {};
  }),
];
