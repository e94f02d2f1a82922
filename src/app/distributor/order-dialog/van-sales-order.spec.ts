/*
 * Checks what a van sales man can do with an order in the dialog, and which requests that leads
 * to. Each test opens the dialog through the shared helper, changes the order and then answers the
 * requests by hand in the order in which they are expected: recalculation, a fresh read of the
 * order, and the save. Fake timers are on throughout, so a test that waits has to use the helpers
 * or `vi.waitFor`.
 */
import type { Product } from '#app/api/catalog/types';
import { ModalId } from '#app/ui/modals/modal-id';
import { selectModalEntry } from '#app/ui/modals/store/index';
import { change, openHandledOrder as open, orderOf } from '../../../testing/handled-order';
import { read } from '../../../testing/store-test-bed';
import { shownOrder } from '../orders/shown-order';

describe('an order that a van sales man brings', () => {
  // Whoever waits for a request moves the time on.
  beforeEach(() => void vi.useFakeTimers());
  afterEach(() => void vi.useRealTimers());

  // At a width of 1280 three buttons are expected, 'confirm-order' first; at 375 only
  // 'reject-order' and 'vsm-delivery' remain.
  it.each<[string, width: number, besides: string[]]>([
    ['in a row', 1280, ['confirm-order']],
    ['on phones no other step, which would lie below "Discard changes"', 375, []],
  ])('has one next step for a van sales man who may take several, and %s', (_, width, besides) => {
    // The width is set before the dialog opens, so that it is drawn for that width from the start.
    vi.stubGlobal('innerWidth', width);
    const foot: HTMLElement = open({ isVanSalesManMode: true }).dialog.nativeElement;
    const captions = [...foot.querySelectorAll('button')].map(({ textContent }) =>
      textContent.trim().replace('shared.modals.order.', ''),
    );
    expect(captions).toEqual([...besides, 'reject-order', 'vsm-delivery']);
    vi.unstubAllGlobals();
  });

  // The two numbers are the third argument of `orderOf`, first for the order in the list and then
  // for the one read anew. In the last case that read fails with 403, and the save is still
  // expected.
  it.each([
    ['shown', 10, 10, undefined],
    ['shown, with nothing handed over yet,', 10, 0, undefined],
    ['shown, with nothing handed over in his list either,', 0, 0, undefined],
    ['refused', 10, 10, { status: 403, statusText: 'Forbidden' }],
  ])('keeps what a van sales man hands over, %s the order anew', async (_, listed, now, refusal) => {
    const order = shownOrder(orderOf(10, undefined, listed));
    const { handled, look, next, answer } = open({ isVanSalesManMode: true, order });
    change(handled, 0);
    // The recalculated order comes back without its first item, so only 'l2' is left to be saved.
    (await next('/recalculate')).flush({ ...order, items: orderOf(10).items.slice(1) });
    await vi.waitFor(() => expect(handled.edit.canSave()).toBe(true));
    const saved = handled.confirmChanged();
    await look(orderOf(10, undefined, now), refusal);
    const save = await next();
    // `toMatchObject` wants arrays of equal length, so a removed line that slipped back into the
    // request would fail here.
    expect(save.request.body).toMatchObject({ items: [{ quantity: 1, lineItemId: 'l2' }] });
    save.flush({});
    await saved;
    // His list shows at once what he has saved.
    expect(answer()?.order?.items.map(({ id }) => id)).toEqual(['l2']);
  });

  it('shows a van sales man first what the office has confirmed in place of what was ordered', async () => {
    const order = shownOrder(orderOf(10, 'Confirmed', 0));
    const { handled, http, look, next, answer } = open({ isVanSalesManMode: true, order });
    handled.edit.addProduct({ id: 'ale', sku: '2' } as Product, 5);
    const ale = { id: 'l3', productId: 'ale', sku: '2', quantity: 5, deliveredQuantity: 5 };
    (await next('/recalculate')).flush({ ...order, items: [...orderOf(10).items, ale] });
    await vi.waitFor(() => expect(handled.edit.canSave()).toBe(true));
    const saved = handled.confirmChanged();
    // The fresh read says 8 where the list said 10, and its status has changed as well.
    await look(orderOf(8, 'On the way', 0));
    await saved;
    // No request may be left open: the changed order is shown in place of a save.
    http.verify();
    expect(answer()?.order?.items[0]?.quantity).toBe(8);
  });

  it('is neither turned down nor cancelled by a tap that leaves the field of a new quantity', () => {
    const { handled } = open({ isVanSalesManMode: true });
    change(handled, 7);
    handled.reject();
    handled.cancel();
    const questions = [ModalId.distributorOrderReject, ModalId.distributorOrderRejectList];
    // Undefined means that neither question was ever opened, not that one was opened and closed
    // again.
    expect(questions.map((id) => read(selectModalEntry(id))?.isOpened)).toEqual([undefined, undefined]);
    expect(handled.order().items[0]?.deliveredQuantity).toBe(7);
  });
});
