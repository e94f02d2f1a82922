import { TestBed } from '@angular/core/testing';
import { Store } from '@ngrx/store';
import { NEVER } from 'rxjs';
import type { Product } from '#app/api/catalog/types';
import type { Order, OrderLineItem } from '#app/api/orders/types';
import { StorageKey } from '#app/core/config/storage-key';
import { AlertService } from '#app/core/messages/alert-service';
import { injectOrderName, OrderService } from '#app/order-history/index';
import { rowsByName } from '#app/products/index';
import { ModalId } from '#app/ui/modals/modal-id';
import { selectModalEntry } from '#app/ui/modals/store/index';
import { startStore } from '../../../testing/store-test-bed';
import { shownAlert } from '../../../testing/shown-alert';
import { CustomerEditor } from './customer-editor';
import { leftOrders } from './left-orders';
import { withChanges } from './line-changes';
import { OrderEdit } from './order-edit';

type Line = [productId: string, quantity: number, more?: Partial<OrderLineItem>];

/** As the server sends it. */
const orderOf = (...lines: Line[]) =>
  ({
    id: 'o1',
    number: 'CO1',
    status: 'Received',
    total: lines.length,
    items: lines.map(([productId, quantity, more], index) => ({
      id: `line-${Math.random()}-${index}`,
      productId,
      quantity,
      packageSize: 24,
      ...more,
    })),
  }) as unknown as Order;

function start(...lines: Line[]) {
  const { http } = startStore(OrderEdit);
  const edit = TestBed.inject(OrderEdit);
  const editor = TestBed.inject(CustomerEditor);
  edit.start(
    { ...TestBed.inject(OrderService).withTotals(orderOf(...lines)), hasPaymentProvider: true },
    editor,
  );
  /** The n-th row with this product. */
  const change = (productId: string, quantity: number, row = 0) => {
    const rows = edit.order()?.items.filter((item) => item.productId === productId) ?? [];
    edit.changeLine(rows[row] ?? { rowKey: 'unknown' }, quantity);
  };
  const url = '/storefrontapi/kav/orders/o1/edit';
  /** The next request: what it holds, and the server's answer to it. */
  const next = async () => {
    const { request, flush, isCancelled } = await vi.waitFor(() => {
      const found = http.expectOne(url);
      return {
        request: found.request,
        flush: found.flush.bind(found),
        isCancelled: () => found.cancelled,
      };
    });
    const { items, saveOrder } = request.body as {
      items: { productId: string; quantity: number }[];
      saveOrder: boolean;
    };
    return {
      isCancelled,
      saveOrder,
      sent: items.map(({ productId, quantity }) => `${productId}:${quantity}`),
      answer: async (...answered: Line[]) => {
        flush(orderOf(...answered));
        await Promise.resolve();
      },
      fail: (status = 400) => flush(null, { status, statusText: 'No' }),
    };
  };
  const save = async () => {
    const saving = edit.save((order, items) => editor.save(order, items));
    await read('Received', ...lines);
    return Boolean(await saving);
  };
  /** The answer to who looks at the order as it stands. */
  const read = (status: string, ...answered: Line[]) =>
    vi.waitFor(() =>
      http.expectOne('/storefrontapi/kav/orders/CO1').flush({ ...orderOf(...answered), status }),
    );
  const shown = () => edit.order()?.items.map(({ productId, quantity }) => `${productId}:${quantity}`);
  return { change, edit, next, read, save, shown, expectNothing: () => http.expectNone(url) };
}

describe('an order that is edited', () => {
  it('sends one change after the other, each with those before it', async () => {
    const { change, edit, expectNothing, next, shown } = start(['lager', 48], ['stout', 24]);
    change('lager', 72);
    const first = await next();
    expect(first).toMatchObject({ saveOrder: false, sent: ['lager:72', 'stout:24'] });
    change('stout', 96);
    change('stout', 120);
    expectNothing();
    expect([shown(), edit.canSave()]).toEqual([['lager:3', 'stout:5'], false]);
    await first.answer(['lager', 72], ['stout', 24]);
    const second = await next();
    expect(second.sent).toEqual(['lager:72', 'stout:120']);
    await second.answer(['lager', 72], ['stout', 120]);
    await vi.waitFor(() => expect(edit.canSave()).toBe(true));
    expect(shown()).toEqual(['lager:3', 'stout:5']);
  });

  it('keeps parts of packages to the piece, and sends no gifts', async () => {
    const { change, next } = start(
      ['crate', 7, { packageSize: 72 }],
      ['bottle', 1, { packageSize: 200 }],
      ['beer', 24],
      ['glass', 1, { isGift: true }],
    );
    change('beer', 48);
    expect((await next()).sent).toEqual(['crate:7', 'bottle:1', 'beer:48']);
  });

  it('asks nothing when nothing changes', () => {
    const { change, expectNothing } = start(['beer', 24]);
    change('beer', 24);
    change('unknown', 24);
    expectNothing();
  });

  it('is as before once a product that was taken out is added again', async () => {
    const { change, edit, next, shown } = start(['beer', 24], ['stout', 24]);
    const before = edit.order();
    change('beer', 0);
    await (await next()).answer(['stout', 24]);
    await vi.waitFor(() => expect([shown(), edit.canSave()]).toEqual([['stout:1'], true]));
    edit.addProduct({ id: 'beer', packageSize: 24 } as Product, 1);
    await (await next()).answer(['stout', 24], ['beer', 24]);
    await vi.waitFor(() => expect(edit.missing()).toBe('order-details.edit.unchanged'));
    expect(edit.order()).toEqual(before);
  });

  it('keeps what was counted down in its place, to which it comes back, and nothing that was removed', async () => {
    const { change, edit, next } = start(['ale', 24], ['beer', 24], ['cider', 24]);
    const rows = () => edit.rows()?.map(({ productId, quantity }) => `${productId}:${quantity}`);
    const row = (name: string) => edit.rows()!.find(({ productId }) => productId === name)!;
    const lost = row('ale');
    change('ale', 0);
    await (await next()).answer(['beer', 24], ['cider', 24]);
    edit.removeLine(row('beer'));
    await (await next()).answer(['cider', 24]);
    await vi.waitFor(() => expect(rows()).toEqual(['ale:0', 'cider:1']));
    edit.changeLine(lost, 48);
    expect(rows()).toEqual(['ale:2', 'cider:1']);
    const back = await next();
    expect(back.sent).toEqual(['ale:48', 'cider:24']);
    await back.answer(['ale', 48], ['cider', 24]);
    await vi.waitFor(() => expect(edit.canSave()).toBe(true));
    expect(rows()).toEqual(['ale:2', 'cider:1']);
  });

  it('keeps each row itself while answers come late, and name other lines by its number', async () => {
    const { edit, next } = start(
      ['ale', 24, { id: '1' }],
      ['beer', 24, { id: '2' }],
      ['cider', 24, { id: '3' }],
    );
    const rows = () => edit.rows()?.map(({ productId, quantity }) => `${productId}:${quantity}`);
    const [ale, beer] = edit.rows()!;
    edit.changeLine(ale!, 0);
    await (await next()).answer(['beer', 24, { id: '1' }], ['cider', 24, { id: '2' }]);
    edit.changeLine(ale!, 24);
    const late = await next();
    for (const quantity of [0, 24, 48]) edit.changeLine(ale!, quantity);
    edit.removeLine(beer!);
    await late.answer(['beer', 24, { id: '1' }], ['cider', 24, { id: '2' }], ['ale', 24, { id: '3' }]);
    const last = await next();
    expect([last.sent, rows()]).toEqual([
      ['ale:48', 'cider:24'],
      ['ale:2', 'cider:1'],
    ]);
    await last.answer(['cider', 24, { id: '1' }], ['ale', 48, { id: '2' }]);
    await vi.waitFor(() => expect(edit.canSave()).toBe(true));
    expect(rows()).toEqual(['ale:2', 'cider:1']);
  });

  it('leaves rows themselves where the answer lacks the store and the number of the order', async () => {
    const origin = { storeId: 'store-1', purchaseOrderNumber: 'PO-7' };
    const { change, edit, next } = start(['ale', 24, origin], ['beer', 24, origin]);
    const names = () => [...rowsByName(edit.rows() ?? []).keys()];
    const before = names();
    change('ale', 48);
    await (await next()).answer(['ale', 48], ['beer', 24]);
    await vi.waitFor(() => expect(edit.canSave()).toBe(true));
    expect(names()).toEqual(before);
  });

  it('saves on leaving what is still on its way', async () => {
    const { change, edit, next, save } = start(['beer', 24]);
    change('beer', 48);
    const saved = save();
    await (await next()).answer(['beer', 48]);
    const request = await next();
    expect(request).toMatchObject({ saveOrder: true, sent: ['beer:48'] });
    await request.answer(['beer', 48]);
    expect([await saved, edit.isOn()]).toEqual([true, false]);
  });

  it('leaves nothing to go on with where it is saved after its page was left', async () => {
    localStorage.setItem(StorageKey.userId, 'u-1');
    const { change, edit, next, save } = start(['beer', 24]);
    change('beer', 48);
    await (await next()).answer(['beer', 48]);
    const saved = save();
    const changes = edit.lineChanges();
    if (changes) leftOrders.keep({ id: 'o1', number: 'CO1', changes });
    await (await next()).answer(['beer', 48]);
    expect([await saved, changes === null, leftOrders.find()]).toEqual([true, false, []]);
    localStorage.clear();
  });

  it('prices a changed line by its share until the server has', async () => {
    const { change, edit, next } = start(['beer', 48, { extendedPrice: 1000 }]);
    const price = () => edit.order()?.items[0]?.extendedPrice;
    change('beer', 72);
    expect(price()).toBe(1500);
    await (await next()).answer(['beer', 72, { extendedPrice: 1400 }]);
    await vi.waitFor(() => expect(price()).toBe(1400));
  });

  it('finds the line to change where a product stands in two', async () => {
    const { change, next } = start(['beer', 48], ['beer', 24]);
    change('beer', 72, 1);
    expect((await next()).sent).toEqual(['beer:48', 'beer:72']);
  });

  it('takes out one of two lines with a product, and brings that one back', async () => {
    const { edit, next } = start(['beer', 72], ['beer', 48]);
    const [first] = edit.rows()!;
    const quantities = () => edit.rows()?.map(({ quantity }) => quantity);
    edit.changeLine(first!, 0);
    await (await next()).answer(['beer', 48]);
    await vi.waitFor(() => expect(edit.canSave()).toBe(true));
    const left = withChanges(edit.lineChanges()!.before, edit.lineChanges()!);
    expect([quantities(), left.map(({ quantity }) => quantity)]).toEqual([[0, 2], [48]]);
    expect(left[0]?.id).not.toBe(first!.id);
    edit.changeLine(first!, 24);
    const back = await next();
    expect(back.sent).toEqual(['beer:24', 'beer:48']);
    await back.answer(['beer', 24], ['beer', 48]);
    await vi.waitFor(() => expect(edit.canSave()).toBe(true));
    expect(quantities()).toEqual([1, 2]);
    // What one has more, the other has less.
    for (const [row, quantity] of [48, 72].entries()) edit.changeLine(edit.rows()![row]!, quantity);
    await (await next()).answer(['beer', 48], ['beer', 48]);
    await (await next()).answer(['beer', 48], ['beer', 72]);
    await vi.waitFor(() => expect(edit.canSave()).toBe(true));
    expect(quantities()).toEqual([2, 3]);
  });

  it('tells two lines with a product apart by their numbers, where the server names them in another order', async () => {
    const [first, second] = [{ id: 'first' }, { id: 'second' }];
    const { change, edit, next } = start(['beer', 72, first], ['beer', 168, second]);
    change('beer', 96);
    await (await next()).answer(['beer', 168, second], ['beer', 96, first]);
    await vi.waitFor(() => expect(edit.canSave()).toBe(true));
    expect(edit.rows()?.map(({ quantity }) => quantity)).toEqual([4, 7]);
    const { before, after } = edit.lineChanges()!;
    const lines = withChanges(before.toReversed(), { before, after });
    expect(lines.map(({ id, quantity }) => `${id}:${quantity}`).sort()).toEqual(['first:96', 'second:168']);
  });

  it('keeps two lines with one product as they are wanted, though the server puts them together meanwhile', async () => {
    const { change, edit, next } = start(['beer', 48], ['stout', 24], ['beer', 24]);
    change('stout', 48);
    const late = await next();
    change('beer', 72, 1);
    await late.answer(['beer', 72], ['stout', 48]);
    const last = await next();
    expect(last.sent).toEqual(['beer:48', 'stout:48', 'beer:72']);
    await last.answer(['beer', 120], ['stout', 48]);
    await vi.waitFor(() => expect(edit.canSave()).toBe(true));
    expect(edit.rows()?.map(({ quantity }) => quantity)).toEqual([5, 2, 0]);
  });

  it('still names what its distributor had taken out, which alone is no order', async () => {
    const { change, edit, next } = start(['ale', 0], ['beer', 24]);
    change('beer', 48);
    const asked = await next();
    expect(asked.sent).toEqual(['ale:0', 'beer:48']);
    change('beer', 0);
    const saved = edit.save(() => NEVER);
    await asked.answer(['ale', 0], ['beer', 48]);
    await (await next()).answer(['ale', 0]);
    expect([await saved, edit.missing()]).toEqual([null, 'order-details.edit.no-products']);
  });

  it('changes the line that was pressed, of two with one product, also where it comes under the id of its unit', async () => {
    const ordered = (purchaseOrderNumber: string) => ({ purchaseOrderNumber }) as Partial<OrderLineItem>;
    const { edit, next } = start(['beer', 24, ordered('first')], ['beer', 48, ordered('second')]);
    const pressed = { ...edit.rows()![1]!, id: 'crate' };
    edit.changeLine(pressed, 72);
    expect((await next()).sent).toEqual(['beer:24', 'beer:72']);
  });

  it('asks no more, and tells of no failure, once the customer has thought better of it', async () => {
    const { change, edit, next, shown } = start(['beer', 24]);
    change('beer', 48);
    const late = await next();
    edit.end();
    expect([late.isCancelled(), shown(), shownAlert()]).toEqual([true, undefined, null]);
  });

  it('asks no more about changes that give way to the order as it was', async () => {
    const { change, edit, next, shown } = start(['beer', 24]);
    const before = edit.order() as Order;
    change('beer', 48);
    const late = await next();
    edit.start(before, TestBed.inject(CustomerEditor));
    expect([late.isCancelled(), shown()]).toEqual([true, ['beer:1']]);
  });

  it('takes a change back that the server refuses', async () => {
    const { change, edit, next, read, shown } = start(['beer', 24], ['stout', 24]);
    change('beer', 0);
    const request = await next();
    expect([request.sent, shown()]).toEqual([['stout:24'], ['stout:1']]);
    request.fail();
    await read('Received', ['beer', 24], ['stout', 24]);
    await vi.waitFor(() => expect(shown()).toEqual(['beer:1', 'stout:1']));
    expect([edit.hasChanges(), shownAlert()?.type]).toEqual([false, 'error']);
  });

  it('keeps what got no answer, and saves nothing until its total is known', async () => {
    const { change, edit, expectNothing, next, shown } = start(['beer', 48], ['stout', 24]);
    const expectLost = async (sent: string[]) => {
      const request = await next();
      expect(request.sent).toEqual(sent);
      request.fail(504);
      await vi.waitFor(() => expect(edit.isLost()).toBe(true));
      expect([shown(), edit.hasChanges(), edit.canSave()]).toEqual([['beer:1', 'stout:1'], true, false]);
    };
    change('beer', 24);
    await expectLost(['beer:24', 'stout:24']);
    const saved = edit.save(() => NEVER);
    await expectLost(['beer:24', 'stout:24']);
    expect(await saved).toBeNull();
    edit.tryAgain();
    await expectLost(['beer:24', 'stout:24']);
    expectNothing();
    change('stout', 0);
    const last = await next();
    expect(last.sent).toEqual(['beer:24']);
    await last.answer(['beer', 24]);
    await vi.waitFor(() => expect(edit.canSave()).toBe(true));
  });

  it.each<[string, number, string[]]>([
    ['beside packages that are there', 48, ['beer:48', 'beer:24']],
    ['in place of less than one', 12, ['beer:24']],
  ])('puts more of a product %s', async (_, quantity, sent) => {
    const { edit, next } = start(['beer', quantity]);
    edit.addProduct({ id: 'beer', packageSize: 24 } as Product, 1);
    expect((await next()).sent).toEqual(sent);
  });

  describe('when saving brings no change', () => {
    const startSave = async () => {
      const started = start(['beer', 24]);
      started.change('beer', 48);
      await (await started.next()).answer(['beer', 48]);
      await vi.waitFor(() => expect(started.edit.canSave()).toBe(true));
      const saved = started.save();
      const request = await started.next();
      const told = () => TestBed.inject(Store).selectSignal(selectModalEntry(ModalId.notifyMe))()?.data;
      return { read: started.read, request, saved, told };
    };
    const content = 'shared.modals.cancel-order-confirmation.order-changed';

    it('says that the distributor has moved on with the order', async () => {
      const { read, request, saved, told } = await startSave();
      request.fail(400);
      await read('Confirmed', ['beer', 24]);
      expect(await saved).toBe(false);
      expect([told(), shownAlert()]).toMatchObject([{ content }, null]);
    });

    it('says nothing of it to the next user of the browser', async () => {
      localStorage.setItem(StorageKey.userId, 'u-1');
      localStorage.setItem(StorageKey.bearerToken, '{}');
      const { request, saved, told } = await startSave();
      localStorage.setItem(StorageKey.userId, 'u-2');
      request.fail(400);
      expect([await saved, told(), shownAlert()]).toEqual([false, undefined, null]);
      localStorage.clear();
    });

    it.each([
      ['is told as saved when it arrived', 'Confirmed', 48, true, undefined],
      ['says why it cannot arrive any more', 'Confirmed', 24, false, content],
    ])('looks it up after a lost answer, and %s', async (_, status, quantity, isSaved, expected) => {
      const { read, request, saved, told } = await startSave();
      request.fail(504);
      await read(status, ['beer', quantity]);
      expect(await saved).toBe(isSaved);
      expect([told()?.content, shownAlert()]).toEqual([expected, null]);
    });
  });

  it('begins without the message about its last change, and takes away no other', () => {
    startStore(OrderEdit);
    const alertService = TestBed.inject(AlertService);
    const order = orderOf(['beer', 24]);
    const name = TestBed.runInInjectionContext(() => injectOrderName())(order);
    alertService.say('error', 'Not saved', { about: 'Order CO2' });
    alertService.say('success', 'Saved', { about: name });
    TestBed.inject(OrderEdit).start(order, TestBed.inject(CustomerEditor));
    expect(shownAlert()?.key).toBe('Not saved');
  });

  it('stays open with its changes when saving fails, and ends once it is saved', async () => {
    const { change, edit, next, read, save, shown } = start(['beer', 24]);
    change('beer', 48);
    await (await next()).answer(['beer', 48]);
    await vi.waitFor(() => expect(edit.canSave()).toBe(true));
    const refused = save();
    (await next()).fail();
    await read('Received', ['beer', 24]);
    expect([await refused, edit.isOn(), shown()]).toEqual([false, true, ['beer:2']]);
    const saved = save();
    const request = await next();
    expect(request).toMatchObject({ saveOrder: true, sent: ['beer:48'] });
    expect(edit.order()?.hasPaymentProvider).toBe(true);
    await request.answer(['beer', 48]);
    expect([await saved, edit.isOn()]).toEqual([true, false]);
  });
});
