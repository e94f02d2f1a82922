/*
 * Makes up the billing documents, open items and customer invoices of an account and answers
 * searches in them. Nothing is stored: a search builds its 120 rows afresh from their index,
 * narrows them by period and by what else the request asks, and cuts out one page. The total is
 * taken after the filters but before the cut, so that the client can work out its pages. Amounts
 * follow the country in the state, while type names and remarks follow the language of the
 * request.
 */
import { billingDocumentOperations } from '#app/api/billing-documents/operations';
import type { BillingDocumentRecord } from '#app/api/billing-documents/types';
import { openItemOperations } from '#app/api/open-items/operations';
import type { OpenItemInvoice } from '#app/api/open-items/types';
import { orderOperations } from '#app/api/orders/operations';
import type { CustomerInvoice } from '#app/api/orders/requests';
import { writtenLanguage } from '#app/core/language/written-languages';
import { readTexts } from '../../tools/localizations.ts';
import { type Asked, minorUnits } from '../context.ts';
import { priceIn } from '../countries/country.ts';
import type { Say } from '../languages/index.ts';
import { type ApiRoute, on } from '../routes.ts';
import type { State } from '../state.ts';
import { languageRead, sayTo } from './settings.ts';

const day = 24 * 60 * 60 * 1000;
/** One document every other day, so that their lists have three pages. */
const count = 120;
/**
 * Counts back from now, so index 0 is today, index 3 is six days ago, and a negative index lies
 * ahead: -7 is in 14 days. Lists therefore start with the newest row, and their dates move along
 * with the clock.
 */
const dateOf = (index: number): string => new Date(Date.now() - index * 2 * day).toISOString();
const numbers = Array.from({ length: count }, (_, index) => index);

const billingTypes = ['invoice', 'credit-note', 'debit-note', 'free-gift', 'circulating-material'];

/** The client asks for a type by the words that its own filter shows, so those are the names of the types. */
function namesOfBillingTypes(request: Asked): string[] {
  const language = writtenLanguage(languageRead(request));
  // English goes in first and the other language over it, so a text that is missing there keeps
  // its English wording.
  const texts = { ...readTexts('en-US').get('account'), ...readTexts(language).get('account') };
  return billingTypes.map((type) => String(texts[`shared.billing-document-type.${type}`]));
}

/**
 * The types take turns: with five names, rows 0, 5 and 10 are of the first one.
 */
const billingDocuments = (typeNames: string[]): BillingDocumentRecord[] =>
  numbers.map((index) => ({
    documentType: typeNames[index % typeNames.length] ?? '',
    documentNumber: `BD-${9000 - index}`,
    documentDate: dateOf(index),
    blobUrl: `billing/${9000 - index}.pdf`,
  }));

/**
 * The deadline is 14 days after delivery, and the delay counts from there. Row 10 was delivered 20
 * days ago and was due 6 days ago, so its delay is 20 - 14 = 6, while rows 0 to 7 have none.
 */
const openItems = ({ country }: State, say: Say): OpenItemInvoice[] =>
  numbers.map((index) => ({
    invoiceId: `INV-${5000 - index}`,
    deliveryDate: dateOf(index),
    deadline: dateOf(index - 7),
    delay: Math.max(0, index * 2 - 14),
    valueOpenItems: priceIn(country, 125_000 + index * 1000),
    comments: index % 10 ? '' : say('Reminder sent'),
  }));

/**
 * Remainders of the index mix the cases: row 0 is a cleared credit note of the second outlet
 * without related documents, row 1 an open standard order of the first outlet with two. Payment is
 * due 28 days after the document date. Amounts are divided into major units, which those of the
 * open items are not.
 */
const invoices = (state: State, outletNames: string[]): CustomerInvoice[] =>
  numbers.map((index) => ({
    documentType: index % 4 ? 'standard order' : 'Credit Note',
    purchaseOrderNumber: `PO-${index + 1}`,
    documentNumber: `F-${7000 - index}`,
    outletName: outletNames[index % 3 ? 0 : 1] ?? '',
    documentDate: dateOf(index),
    dueDate: dateOf(index - 14),
    amount: priceIn(state.country, 12_050 + index * 100) / minorUnits(state),
    status: index % 2 ? 'Open' : 'Cleared',
    orderRelatedDocuments:
      index % 5
        ? [
            { name: `invoice-${index}.pdf`, url: `invoices/${index}.pdf` },
            { name: `note-${index}.pdf`, url: `notes/${index}.pdf` },
          ]
        : [],
  }));

/**
 * Compares dates as text, which works because ISO dates in UTC sort by time, so the bounds must be
 * written in the same way. Both bounds count as inside. A missing end becomes '9', which sorts
 * after any year that begins with 2.
 */
const isWithin = (
  date: string,
  { startDate = '', endDate = '9' }: { startDate?: string; endDate?: string },
) => date >= startDate && date <= endDate;

export const accountDocumentRoutes: ApiRoute[] = [
  on(billingDocumentOperations.searchBillingDocuments, (request) => {
    const { body } = request;
    // Without documentTypes any type passes, while an empty list lets none through.
    const found = billingDocuments(namesOfBillingTypes(request)).filter(
      ({ documentDate, documentType }) =>
        isWithin(documentDate, body) && (body.documentTypes?.includes(documentType) ?? true),
    );
    // Pages count from 1, so page 2 of 50 rows starts at index 50.
    const start = (body.pageNumber - 1) * body.pageSize;
    return { totalCount: found.length, billingDocuments: found.slice(start, start + body.pageSize) };
  }),
  on(openItemOperations.getOpenItemSummary, ({ account, state: { country } }) => ({
    payerName: account.user.organization?.name ?? '',
    creditAmount: priceIn(country, 5_000_000),
    outstandingAmount: priceIn(country, 1_750_000),
    remainingCredit: priceIn(country, 3_250_000),
    paymentBalance: 0,
  })),
  on(openItemOperations.getOpenItemInvoiceCount, () => count),
  on(openItemOperations.searchOpenItemInvoices, (request) => {
    const { body, state } = request;
    const found = openItems(state, sayTo(request)).filter(({ deliveryDate }) => isWithin(deliveryDate, body));
    return { totalCount: found.length, results: found.slice(body.skip, body.skip + body.take) };
  }),
  on(orderOperations.searchCustomerInvoices, ({ body, state }) => {
    // The outlet names in the answer come from here and not from the rows found, so the choice
    // stays whole while the client filters by one of them.
    const outletNames = state.country.shops.slice(0, 2).map(([name]) => name);
    const text = body.outletNameOrPoOrDocumentNumber?.toLowerCase() ?? '';
    const inPeriod = invoices(state, outletNames).filter(({ documentDate }) => isWithin(documentDate, body));
    // Type and status are put in lower case on the side of the row only, so the request has to
    // send them that way, such as 'credit note'. The free text is lowered on both sides and may
    // stand anywhere in one of three fields.
    const found = inPeriod.filter(
      ({ documentNumber, documentType, outletName, purchaseOrderNumber = '', status }) =>
        (!body.documentType || documentType.toLowerCase() === body.documentType) &&
        (!body.outletName || outletName === body.outletName) &&
        (body.status?.includes(status.toLowerCase()) ?? true) &&
        [outletName, purchaseOrderNumber, documentNumber].some((field) => field.toLowerCase().includes(text)),
    );
    const start = (body.pageNumber - 1) * body.pageSize;
    return {
      results: found.slice(start, start + body.pageSize),
      totalCount: found.length,
      statuses: ['invoice-status.open', 'invoice-status.cleared'],
      outletNames,
      customerRelatedDocuments: { name: 'statement.pdf', url: 'statements/latest.pdf' },
    };
  }),
];
