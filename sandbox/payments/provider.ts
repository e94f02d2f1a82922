import type { ServerResponse } from 'node:http';
import { paymentProviderOperations } from '#app/api/payment-provider/operations';
import type { Received } from '../server.ts';
import type { State } from '../state.ts';

/** Where the pages of the payment provider lie; sandbox/deployment.json tells the client. */
const root = '/payment-provider';

/** The card provider's client. It notes what it was asked for, and refuses one card. */
const cardScript = `
window.cardPayments = [];
window.ProcessOut = class {
  constructor(projectId) { this.projectId = projectId; }
  makeCardPayment(invoiceId, cardToken, options, onSuccess, onError) {
    window.cardPayments.push({ projectId: this.projectId, invoiceId, cardToken, options });
    setTimeout(() => (cardToken === 'card_fail' ? onError({ message: 'refused' }) : onSuccess()), 300);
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
  const origin = 'http://client';
  if (!order) return page('Unknown order', '');
  if (query.has('pay')) {
    order.isPaid = true;
    order.hasUnfinishedPayments = false;
    order.payments = [{ status: 'Paid', paymentAttemptDate: new Date().toISOString() }];
  }
  if (order.isPaid) return new URL(`/thank-you/${number}/payment-successful`, origin);
  return page(
    `Pay for order ${escape(number)}`,
    `<a href="?pay">Pay</a>
<a href="/failed/${escape(number)}/payment-method">Give up and go back to the basket</a>
<a href="/apm-redirector/${escape(number)}/process-apm?error_code=1">My wallet is empty</a>`,
  );
}

/** The server's own address to which a new card comes back. */
function cardReturn(state: State, query: URLSearchParams): URL {
  const id = `card_${++state.enteredCards}`;
  state.knownCards[id] = { id, scheme: 'Visa', last_4_digits: '4242', exp_month: 12, exp_year: 2030 };
  const url = new URL('/digital-payment', 'http://client');
  url.searchParams.set('card_id', id);
  url.searchParams.set('save_card', query.has('checkform[0]') ? 'True' : 'False');
  url.searchParams.set('is_default', query.has('checkform[1]') ? 'True' : 'False');
  return url;
}

function find({ path, query }: Received, state: State): [type: string, content: string] | URL | undefined {
  if (path === paymentProviderOperations.cardTokenRedirector.path) return cardReturn(state, query);
  if (!path.startsWith(`${root}/`)) return undefined;
  const [name = '', detail = ''] = path
    .slice(root.length + 1)
    .split('/')
    .map(decodeURIComponent);
  if (name === 'cards.js') return ['text/javascript', cardScript];
  if (name === 'card-fields.js') return ['text/javascript', cardFieldsScript];
  const content = name === 'gateway' ? gatewayPage(state, detail, query) : cardPage(query);
  return content instanceof URL ? content : ['text/html; charset=utf-8', content];
}

/** Answers in place of the payment provider. False: the request is not for it. */
export function answerProvider(received: Received, state: State, response: ServerResponse): boolean {
  const found = find(received, state);
  if (!found) return false;
  if (found instanceof URL) response.writeHead(302, { Location: found.pathname + found.search }).end();
  else response.writeHead(200, { 'Content-Type': found[0] }).end(found[1]);
  return true;
}
