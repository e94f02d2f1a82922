/*
 * Builds the three filters of the account view: document type, outlet and status. Each offers
 * items and a pair of functions, where `read` finds the chosen value in the criteria and `write`
 * returns changed criteria as a new object. The value `all` belongs to the filters alone; `write`
 * turns it into what the search understands.
 */
import type { CustomerInvoiceSearchCriteria } from '#app/api/orders/requests';
import { all, type FilterChoice, type PeriodCriteria } from '#app/order-history/index';

export type InvoiceCriteria = CustomerInvoiceSearchCriteria & PeriodCriteria;

type TextOf = (key: string) => string;

const title = 'account.account-view.';

/**
 * Stands for no particular status. `statusChoice` recognises it by its having more than one entry.
 */
export const anyStatus = ['open', 'cleared'];

export function typeChoice(textOf: TextOf): FilterChoice<InvoiceCriteria> {
  const types = {
    [all]: 'all-types',
    'credit note': 'credit-note',
    'standard order': 'standard-order',
  } as const;
  return {
    title: `${title}document-type`,
    items: Object.entries(types).map(([value, key]) => ({
      name: textOf(`order.orders-page.types.${key}`),
      value,
    })),
    read: ({ documentType }) => documentType ?? all,
    // `undefined` drops the type from the criteria, and `read` turns it back into `all`.
    write: (criteria, value) => ({ ...criteria, documentType: value === all ? undefined : value }),
    isInBar: true,
  };
}

/** Whose only outlet needs no choice sees it chosen. One left by the choice itself leads back to all. */
export function outletChoice(
  textOf: TextOf,
  names: readonly string[],
  chosen?: string,
): FilterChoice<InvoiceCriteria> {
  const [only, ...others] = names;
  // With ['Bar'] and nothing chosen, 'Bar' is the single item and is shown as chosen. Once 'Bar'
  // has been chosen, the same names also get the entry for all, or there would be no way back.
  const isAlone = only !== undefined && !others.length && !chosen;
  return {
    title: `${title}outlets`,
    items: [
      ...(isAlone ? [] : [{ name: textOf(`${title}all-outlets`), value: all }]),
      ...names.map((name) => ({ name, value: name })),
    ],
    read: ({ outletName }) => outletName ?? (isAlone ? only : all),
    // Picking the only outlet narrows nothing, so it is not stored; stored, it would count as a
    // choice from then on.
    write: (criteria, value) => ({
      ...criteria,
      outletName: value === all || (isAlone && value === only) ? undefined : value,
    }),
    isInBar: true,
  };
}

/** The server's word for a status is the last part of its code. */
export function statusChoice(
  textOf: TextOf,
  options: readonly { name: string; value: string }[],
): FilterChoice<InvoiceCriteria> {
  // A code 'a.b.open' becomes 'open', and one without dots stays whole.
  return {
    title: `${title}status`,
    items: [
      { name: textOf('shared.order-status.invoice-status.all'), value: all },
      ...options.map(({ name, value }) => ({ name, value: value.split('.').at(-1) ?? value })),
    ],
    // Exactly one status is a choice. ['open', 'cleared'] has two and reads as all, as do an empty
    // and an absent list.
    read: ({ status = [] }) => (status.length === 1 ? (status[0] ?? all) : all),
    write: (criteria, value) => ({ ...criteria, status: value === all ? anyStatus : [value] }),
    isInBar: true,
  };
}
