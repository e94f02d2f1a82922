import type { ProcessOrderPaymentResult } from '#app/api/orders/requests';
import { webAddress } from '#app/core/navigation/web-address';
import { renewOnReturn } from '#app/core/routing/load-page';
import { forgetPayment } from '../awaited-payments';

const longest = 5000;

/** What a gateway's fragment wants to have run: its first script that is not a whole program. */
function findScript(fragment: string): string | undefined {
  const { scripts } = new DOMParser().parseFromString(fragment, 'text/html');
  return [...scripts]
    .filter(({ attributes }) => [...attributes].join().length <= longest)
    .map(({ text }) => text)
    .find((text) => text.trim() && text.length <= longest);
}

/**
 * Leaves for the provider's page, by its address, by the script that the server has sent, or by the first with the
 * second to follow. Without either it answers with the markup to show instead, or with nothing when the user would wait
 * here for ever. The number is that of the one order which is paid.
 */
export function handOver(
  { htmlForm, redirectUrl }: ProcessOrderPaymentResult,
  document: Document,
  orderNumber: string | null,
): string | null {
  const address = webAddress(redirectUrl, document.baseURI);
  const script = htmlForm && findScript(htmlForm);
  if (!address && !script) return htmlForm || null;
  if (orderNumber !== null) forgetPayment(orderNumber);
  leaveForGood(orderNumber, document);
  if (address) document.location.assign(address);
  if (script) run(script, document);
  return '';
}

/** Markup that is put into a page runs no scripts, and the page's policy forbids those without an address. */
function run(script: string, document: Document): void {
  const element = document.createElement('script');
  element.src = URL.createObjectURL(new Blob([script], { type: 'text/javascript' }));
  document.body.append(element);
}

/** Whoever comes back by the browser has given up. This page would start another payment. */
function leaveForGood(orderNumber: string | null, document: Document): void {
  const page = orderNumber === null ? 'orders' : `failed/${encodeURIComponent(orderNumber)}`;
  const { baseURI, defaultView: view } = document;
  view?.history.replaceState(view.history.state, '', new URL(page, baseURI));
  renewOnReturn(document);
}
