import { createServer } from 'node:http';
import type { AddressInfo } from 'node:net';
import { paymentProviderOperations } from '#app/api/payment-provider/operations';
import type { State } from '../state.ts';
import { endPayment } from './attempts.ts';

/** What becomes of a payment by a card that ends in these digits. */
const endings: Record<string, string> = { '0002': 'refused', '0119': 'lost' };

/** The card provider's client. It notes what it was asked for. One card is charged, and its answer lost on the way. */
const cardScript = `
window.cardPayments = [];
window.ProcessOut = class {
  constructor(projectId) { this.projectId = projectId; }
  makeCardPayment(invoiceId, cardToken, options, onSuccess, onError) {
    window.cardPayments.push({ projectId: this.projectId, invoiceId, cardToken, options });
    setTimeout(() => {
      if (cardToken.endsWith('refused')) onError({ code: 'card.declined', message: 'The bank has refused the card' });
      else if (cardToken.endsWith('lost')) onError({ code: 'connection.lost', message: 'No answer' });
      else onSuccess();
    }, 300);
  }
};`;

/** The provider's library of card fields, for the countries whose page scripts bring it. */
const cardFieldsScript = `
window.dlocal = () => ({
  fields: () => ({
    create: (kind, options = {}) => ({
      mount(element) {
        const input = document.createElement('input');
        Object.assign(input, { id: 'field-' + kind, placeholder: options.placeholder || '', ariaLabel: kind });
        element.append(input);
      },
      addEventListener() {},
      on() {},
    }),
  }),
  createToken: (field, { name }) =>
    name ? Promise.resolve({ token: 'dl_1' }) : Promise.reject({ error: { message: 'Who holds the card?' } }),
});`;

const page = (title: string, content: string): string =>
  `<!doctype html><html lang="en"><meta name="viewport" content="width=device-width"><title>${title}</title>
<style>body{font:16px system-ui;margin:1rem;display:grid;gap:1rem}form,label{display:grid;gap:.5rem}
input:not([type=checkbox]),button,a{padding:.75rem}</style><h1>${title}</h1>${content}</html>`;

const escape = (text: string): string => text.replace(/[&<>"]/g, (sign) => `&#${sign.charCodeAt(0)};`);

function cardPage(query: URLSearchParams): string {
  const boxes = [...query].filter(([name]) => name.startsWith('checkform'));
  return page(
    'Enter your card',
    `<form action="${escape(query.get('redirect_url') ?? '')}">
<label>${escape(query.get('cardholder_name_label') ?? '')}<input name="holder"></label>
<label>Card number<input name="number" value="4242 4242 4242 4242"></label>
${boxes.map(([name, text]) => `<label><input type="checkbox" name="${name}" value="on">${escape(text)}</label>`).join('')}
<button>${escape(query.get('button_label') ?? '')}</button></form>`,
  );
}

function gatewayPage(state: State, number: string, query: URLSearchParams): string | URL {
  const order = state.orders.find((candidate) => candidate.number === number);
  const client = state.payerOrigins[number];
  if (!order || !client) return page('Unknown order', '');
  if (query.has('pay') || query.has('transfer')) {
    // The money of a transfer is still on its way.
    const status = query.has('pay') ? 'Paid' : 'Pending';
    if (order.hasUnfinishedPayments) endPayment(order, state.startedAmounts, status);
    return new URL(`/thank-you/${number}/payment-successful`, client);
  }
  return page(
    `Pay for order ${escape(number)}`,
    `<a href="?pay">Pay</a>
<a href="?transfer">By bank transfer</a>
<a href="${escape(client)}/failed/${escape(number)}/payment-method">Give up and go back to the basket</a>
<a href="${escape(client)}/apm-redirector/${escape(number)}/process-apm?error_code=1">My wallet is empty</a>`,
  );
}

/** Where the server leads a new card that comes back to it. */
export function cardReturn(
  { path, query }: { path: string; query: URLSearchParams },
  state: State,
): string | null {
  if (path !== paymentProviderOperations.cardTokenRedirector.path) return null;
  const digits = (query.get('number') ?? '4242').slice(-4);
  const id = ['card', ++state.enteredCards, endings[digits] ?? []].flat().join('_');
  state.knownCards[id] = { id, scheme: 'Visa', last_4_digits: digits, exp_month: 12, exp_year: 2030 };
  const answer = (box: string) => (query.has(box) ? 'True' : 'False');
  const card = { card_id: id, save_card: answer('checkform[0]'), is_default: answer('checkform[1]') };
  return `/digital-payment?${new URLSearchParams(card)}`;
}

function answer(state: State, { pathname, searchParams }: URL): [type: string, content: string] | URL {
  const [name, detail = ''] = pathname.slice(1).split('/').map(decodeURIComponent);
  if (name === 'cards.js') return ['text/javascript', cardScript];
  if (name === 'card-fields.js') return ['text/javascript', cardFieldsScript];
  const content = name === 'gateway' ? gatewayPage(state, detail, searchParams) : cardPage(searchParams);
  return content instanceof URL ? content : ['text/html; charset=utf-8', content];
}

/** A backend's provider always has the same port, since browsers keep the page's policy, which names it. */
export const providerPort = (backend: number): number => backend && backend + 10_000;

/** The provider has an origin of its own, as real ones do: the background worker answers for none of its pages. */
export async function startProvider(port: number, state: () => State): Promise<string> {
  const server = createServer((request, response) => {
    const found = answer(state(), new URL(request.url ?? '/', 'http://provider'));
    if (found instanceof URL) response.writeHead(302, { Location: found.href }).end();
    else response.writeHead(200, { 'Content-Type': found[0] }).end(found[1]);
  });
  // The provider ends with the backend.
  server.unref();
  await new Promise<void>((resolve, reject) => {
    server.once('error', reject);
    server.listen(port, 'localhost', resolve);
  });
  return `http://localhost:${(server.address() as AddressInfo).port}`;
}
