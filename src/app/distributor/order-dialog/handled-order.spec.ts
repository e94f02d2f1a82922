import { Component, forwardRef, Injector } from '@angular/core';
import { toSignal } from '@angular/core/rxjs-interop';
import { TestBed } from '@angular/core/testing';
import { ofType } from '@ngrx/effects';
import { ActionsSubject, Store } from '@ngrx/store';
import { addDays } from 'date-fns';
import { map } from 'rxjs';
import type { Product } from '#app/api/catalog/types';
import type { Order } from '#app/api/orders/types';
import type { StoreSettings } from '#app/api/settings/types';
import { authUserLogout } from '#app/core/auth-state/actions';
import { FeatureName } from '#app/core/config/feature-name';
import { StorageKey } from '#app/core/config/storage-key';
import { settingsFetched, settingsStoreFetched, settingsToggleOnline } from '#app/core/settings/actions';
import { leftOrders, OrderEdit } from '#app/order-details/index';
import { ModalId } from '#app/ui/modals/modal-id';
import { ModalService } from '#app/ui/modals/modal-service';
import { selectModalEntry } from '#app/ui/modals/store/index';
import { settingsWith } from '../../../testing/settings-with';
import { shownAlert } from '../../../testing/shown-alert';
import { read, startStore } from '../../../testing/store-test-bed';
import { shownOrder } from '../orders/shown-order';
import { HandledOrder } from './handled-order';
import { PortalFoot } from './portal-foot';
import type { PortalOrder } from './portal-order';
import { portalOrderAnswered } from './step-news';

const orderOf = (beer: number, status = 'Sent to distributor', delivered = beer) =>
  ({
    id: 'o1',
    number: 'CO1',
    createdDate: new Date().toISOString(),
    status,
    items: [
      { id: 'l1', productId: 'beer', sku: '1', quantity: beer, deliveredQuantity: delivered },
      { id: 'l2', productId: 'beer', sku: '1', quantity: 1, deliveredQuantity: delivered && 1, isGift: true },
    ],
  }) as unknown as Order;

const beer = { id: 'l1', productId: 'beer' };

@Component({
  imports: [PortalFoot],
  providers: [{ provide: HandledOrder, useExisting: forwardRef(() => Dialog) }, OrderEdit],
  template: '<kav-portal-foot />',
})
class Dialog extends HandledOrder {}

function show(opened: PortalOrder) {
  const fixture = TestBed.createComponent(Dialog);
  fixture.componentRef.setInput('opened', opened);
  return fixture;
}

function open(more: Partial<PortalOrder> = {}, settings: StoreSettings = {}, ...features: FeatureName[]) {
  const { http, store } = startStore();
  store.dispatch(settingsFetched(settingsWith(...features)));
  store.dispatch(settingsStoreFetched([{ id: '', settings }]));
  const opened = { order: shownOrder(orderOf(10)), canManage: true, canManageItems: true, ...more };
  const dialog = show(opened);
  TestBed.inject(ModalService).toggleModal(ModalId.distributorOrder, true, opened);
  TestBed.tick();
  const root = `/storefrontapi/kav/${more.isVanSalesManMode ? 'vsm' : 'distributor'}/orders/o1`;
  /** The next request to this address, which the test answers. */
  const next = (path = '') => vi.waitFor(() => http.expectOne(root + path), { timeout: 3000 });
  /** Answers the look at the order that comes before each step with it. */
  const look = async (now = orderOf(10), refusal?: { status: number; statusText: string }) => {
    const ask = () => http.expectOne({ method: 'GET', url: '/storefrontapi/kav/distributor/orders/o1' });
    (await vi.waitFor(ask)).flush(refusal ? '' : now, refusal);
  };
  /** The request of a step, after that look. */
  const nextStep = async (path = '') => {
    await look();
    return next(path);
  };
  /** What the lists hear of the order. */
  const answer = toSignal(
    TestBed.inject(ActionsSubject).pipe(
      ofType(portalOrderAnswered),
      map(({ payload }) => payload),
    ),
    { injector: TestBed.inject(Injector) },
  );
  return { dialog, handled: dialog.componentInstance, http, look, next, nextStep, answer, opened, root };
}

describe('an order of a portal', () => {
  // Whoever waits for a request moves the time on.
  beforeEach(() => void vi.useFakeTimers());
  afterEach(() => {
    vi.useRealTimers();
    vi.restoreAllMocks();
  });

  it('is recalculated once, a second after the last press, and at once when a line leaves it', async () => {
    const { handled, http, root } = open();
    handled.edit.changeLine(beer, 11);
    await vi.advanceTimersByTimeAsync(900);
    handled.edit.changeLine(beer, 12);
    await vi.advanceTimersByTimeAsync(999);
    http.expectNone(`${root}/recalculate`);
    await vi.advanceTimersByTimeAsync(1);
    const recalculation = http.expectOne(`${root}/recalculate`);
    expect(recalculation.request.body).toMatchObject({ items: [{ quantity: 12 }, { quantity: 1 }] });
    recalculation.flush(orderOf(12));
    await vi.advanceTimersByTimeAsync(0);
    handled.edit.changeLine(beer, 0);
    await vi.advanceTimersByTimeAsync(0);
    http.expectOne(`${root}/recalculate`);
  });

  it.each<[string, width: number, besides: string[]]>([
    ['in a row', 1280, ['confirm-order']],
    ['on phones no other step, which would lie below "Discard changes"', 375, []],
  ])('has one next step for a van sales man who may take several, and %s', (_, width, besides) => {
    vi.stubGlobal('innerWidth', width);
    const foot: HTMLElement = open({ isVanSalesManMode: true }).dialog.nativeElement;
    const captions = [...foot.querySelectorAll('button')].map(({ textContent }) =>
      textContent.trim().replace('shared.modals.order.', ''),
    );
    expect(captions).toEqual([...besides, 'reject-order', 'vsm-delivery']);
    vi.unstubAllGlobals();
  });

  it('is never confirmed as it was before a change', async () => {
    const { handled, http, next, nextStep, answer, root } = open();
    handled.edit.changeLine(beer, 5);
    await handled.confirm();
    await handled.confirm();
    http.expectNone(`${root}/confirm`);
    const recalculation = await next('/recalculate');
    expect(recalculation.request.body).toEqual({
      items: [
        { sku: '1', quantity: 5, lineItemId: 'l1', isGift: false },
        { sku: '1', quantity: 1, lineItemId: 'l2', isGift: true },
      ],
    });
    expect(handled.edit.canSave()).toBe(false);
    recalculation.flush(orderOf(5));
    await vi.waitFor(() => expect(handled.edit.canSave()).toBe(true));
    const saved = handled.confirmChanged();
    const save = await nextStep();
    expect((save.request.body as { items: object[] }).items).toHaveLength(2);
    save.flush({});
    await saved;
    expect(answer()?.order).toMatchObject({ status: 'Confirmed', items: [{ quantity: 5 }, {}] });
  });

  it('opens also in a browser that is full', () => {
    vi.spyOn(Storage.prototype, 'setItem').mockImplementation(() => {
      throw new DOMException('Full', 'QuotaExceededError');
    });
    expect(open).not.toThrow();
  });

  it('stays open with its changes when they could not be saved', async () => {
    const { handled, next, nextStep } = open();
    handled.edit.changeLine(beer, 5);
    (await next('/recalculate')).flush(orderOf(5));
    await vi.waitFor(() => expect(handled.edit.canSave()).toBe(true));
    const saved = handled.confirmChanged();
    (await nextStep()).flush(null, { status: 400, statusText: 'No' });
    (await next()).flush(orderOf(10));
    await saved;
    expect([handled.edit.hasChanges(), handled.order().items[0]?.quantity]).toEqual([true, 5]);
    expect(shownAlert()?.type).toBe('error');
  });

  it('is closed once an earlier step has changed it, also where it was opened again and changed', () => {
    const { handled } = open();
    const isOpened = () => read(selectModalEntry(ModalId.distributorOrder))?.isOpened;
    TestBed.inject(ModalService).toggleModal(ModalId.distributorOrder, true, { order: orderOf(10) });
    handled.edit.changeLine(beer, 5);
    const answered = (id: string) => TestBed.inject(Store).dispatch(portalOrderAnswered({ id, order: null }));
    answered('o2');
    expect(isOpened()).toBe(true);
    answered('o1');
    expect(isOpened()).toBe(false);
  });

  it('takes the place of one that is being changed, also where it can’t be changed itself', () => {
    const { dialog, handled, opened } = open();
    handled.edit.changeLine(beer, 5);
    const order = shownOrder({ ...orderOf(3, 'Confirmed'), id: 'o2' });
    dialog.componentRef.setInput('opened', { ...opened, order });
    TestBed.tick();
    expect([handled.order().id, handled.order().items[0]?.quantity, handled.edit.isOn()]).toEqual([
      'o2',
      3,
      false,
    ]);
  });

  it('leaves nothing to go on with where it has moved on since somebody changed it', () => {
    localStorage.setItem(StorageKey.userId, 'u-1');
    leftOrders.keep({ id: 'o1', number: 'CO1', changes: { before: [], after: [] } });
    open({ order: shownOrder(orderOf(10, 'Confirmed')) });
    expect(leftOrders.find()).toEqual([]);
    localStorage.clear();
  });

  it('can be closed while its changes are saved, and its list follows all the same', async () => {
    const { handled, next, nextStep, answer } = open();
    handled.edit.changeLine(beer, 5);
    (await next('/recalculate')).flush(orderOf(5));
    await vi.waitFor(() => expect(handled.edit.canSave()).toBe(true));
    const saved = handled.confirmChanged();
    const save = await nextStep();
    await handled.closeRequested();
    expect(read(selectModalEntry(ModalId.distributorOrder))?.isOpened).toBe(false);
    save.flush({});
    await saved;
    expect(answer()?.order?.status).toBe('Confirmed');
  });

  it('tells the next user of the browser nothing about a step of the last one', async () => {
    localStorage.setItem(StorageKey.userId, 'u-1');
    localStorage.setItem(StorageKey.bearerToken, '{}');
    const { handled, nextStep, answer } = open();
    const confirmed = handled.confirm();
    const request = await nextStep('/confirm');
    localStorage.setItem(StorageKey.userId, 'u-2');
    request.flush({});
    await confirmed;
    const notice = read(selectModalEntry(ModalId.distributorOrderConfirmed));
    expect([answer(), notice?.isOpened]).toEqual([undefined, undefined]);
    localStorage.clear();
  });

  it('asks no more about changes that were discarded', async () => {
    const { handled, next } = open();
    handled.edit.changeLine(beer, 5);
    const late = await next('/recalculate');
    handled.discardChanges();
    const { edit, order } = handled;
    expect([late.cancelled, order().items[0]?.quantity, edit.hasChanges()]).toEqual([true, 10, false]);
  });

  it('gets more of a product in its line, and beside what was given for free', async () => {
    const { handled, next } = open();
    handled.edit.addProduct({ id: 'beer', sku: '1' } as Product, 2);
    const items = (body: unknown) =>
      (body as { items: { quantity: number }[] }).items.map(({ quantity }) => quantity);
    expect(items((await next('/recalculate')).request.body)).toEqual([12, 1]);
  });

  const lost = { status: 504 };
  const refused = { status: 400, body: 'Requested order cannot be updated in current status' };
  const confirmedNotice = ModalId.distributorOrderConfirmed;
  it.each<[string, { status: number; body?: string }, string | null, ModalId | null]>([
    ['is confirmed though the answer was lost', lost, 'Confirmed', confirmedNotice],
    ['was confirmed by an earlier press', refused, 'Confirmed', confirmedNotice],
    ['was cancelled by somebody else', lost, 'Cancelled', ModalId.notifyMe],
    ['cannot be confirmed any more', refused, 'Sent to distributor', ModalId.notifyMe],
    ['is looked for in its list where he may no longer look at it', refused, null, ModalId.notifyMe],
    ['was taken back by its customer, and is gone', { status: 404 }, null, ModalId.notifyMe],
    ['stays open where nobody can be asked', lost, null, null],
  ])('is sent once for two presses, and %s', async (_, { body = '', status }, found, notice) => {
    const { handled, http, next, nextStep, answer } = open();
    const steps = [handled.confirm(), handled.confirm()];
    (await nextStep('/confirm')).flush(body, { status, statusText: 'No' });
    const look = await next();
    if (found) look.flush(orderOf(10, found));
    else look.flush(null, { status: 403, statusText: 'No' });
    await Promise.all(steps);
    http.verify();
    expect(answer()?.order?.status).toBe(found?.replace('Sent to distributor', 'New Order'));
    const notices = [confirmedNotice, ModalId.notifyMe].filter((id) => read(selectModalEntry(id))?.isOpened);
    // He had the right to what he has asked for.
    const failure = notice ? undefined : 'shared.errors.request-failed';
    expect([notices, shownAlert()?.key]).toEqual([notice ? [notice] : [], failure]);
  });

  it('waits, opened again, until it is saved, and takes up what was left of it once that has failed', async () => {
    localStorage.setItem(StorageKey.userId, 'u-1');
    const { handled, next, nextStep, opened } = open();
    handled.edit.changeLine(beer, 5);
    (await next('/recalculate')).flush(orderOf(5));
    await vi.waitFor(() => expect(handled.edit.canSave()).toBe(true));
    const saved = handled.confirmChanged();
    const save = await nextStep();
    leftOrders.keep({ id: 'o1', number: 'CO1', changes: handled.edit.lineChanges()! });
    const again = show(opened).componentInstance;
    TestBed.tick();
    expect([again.isWaiting(), again.edit.hasChanges()]).toEqual([true, false]);
    save.flush('', { status: 400, statusText: 'No' });
    (await next()).flush(orderOf(10));
    await saved;
    TestBed.tick();
    await next('/recalculate');
    expect([again.isWaiting(), again.order().items[0]?.quantity]).toEqual([false, 5]);
    // Counting it anew is no new try at what has failed.
    expect(shownAlert()).toMatchObject({ type: 'error', about: expect.stringContaining('CO1') as unknown });
    localStorage.clear();
  });

  it.each([false, true])(
    'opens anew where somebody else has changed it since, with what was chosen here, lines too: %s',
    async (isChangedHere) => {
      localStorage.setItem(StorageKey.userId, 'u-1');
      const { dialog, handled, http, look, next } = open({}, { distributorPortalSelectDeliveryDate: true });
      const day = addDays(new Date(), 3);
      handled.day.pick(day);
      if (isChangedHere) {
        handled.edit.addProduct({ id: 'ale', sku: '2' } as Product, 5);
        const ale = { id: 'l3', productId: 'ale', sku: '2', quantity: 5 };
        (await next('/recalculate')).flush({ ...orderOf(10), items: [...orderOf(10).items, ale] });
        await vi.waitFor(() => expect(handled.edit.canSave()).toBe(true));
      }
      const confirmed = isChangedHere ? handled.confirmChanged() : handled.confirm();
      await look(orderOf(12));
      await confirmed;
      http.verify();
      expect(read(selectModalEntry(ModalId.notifyMe))?.data).toMatchObject({
        content: 'order-history.changed-since-read',
      });
      const entry = read(selectModalEntry(ModalId.distributorOrder));
      expect(entry).toMatchObject({ isOpened: true, data: { canManage: true } });
      dialog.componentRef.setInput('opened', entry?.data);
      TestBed.tick();
      expect(handled.day.chosen()).toEqual(day);
      if (isChangedHere) {
        const items = [{ quantity: 12 }, { isGift: true }, { sku: '2', quantity: 5 }];
        expect((await next('/recalculate')).request.body).toMatchObject({ items });
      } else expect(handled.order().items[0]?.quantity).toBe(12);
      localStorage.clear();
    },
  );

  it.each<[string, StoreSettings, Date | null, string | null]>([
    [
      'the chosen day as it stands',
      { distributorPortalSelectDeliveryDate: true },
      new Date(2024, 4, 14),
      '2024-05-14T00:00:00.000Z',
    ],
    [
      'no day where it is left open',
      { distributorPortalSelectDeliveryDate: true, allowEstimatedDeliveryDateOptional: true },
      null,
      null,
    ],
  ])('is confirmed with %s', async (_, settings, day, deliveryDate) => {
    const { handled, nextStep } = open({}, settings);
    handled.day.chosen.set(day);
    expect(handled.missing()).toBeNull();
    void handled.confirm();
    expect((await nextStep('/confirm')).request.body).toEqual({ deliveryDate });
  });

  it.each([true, false])(
    'keeps the day that the customer has asked for, chosen here: %s',
    async (isAsked) => {
      const value = `${addDays(new Date(), 2).toISOString().slice(0, 10)}T00:00:00Z`;
      const preferredDeliveryDate = { value, formattedValue: 'Saturday' };
      const order = { ...shownOrder(orderOf(10)), preferredDeliveryDate };
      const { handled, nextStep } = open({ order }, { distributorPortalSelectDeliveryDate: isAsked });
      void handled.confirm();
      const deliveryDate = value.replace('Z', '.000Z');
      expect((await nextStep('/confirm')).request.body).toEqual({ deliveryDate });
    },
  );

  it('keeps the chosen day when the connection comes and goes', () => {
    const { handled } = open(
      {},
      { distributorPortalSelectDeliveryDate: true, distributorDeliveryIntervalDays: 9 },
    );
    const day = new Date();
    handled.day.chosen.set(day);
    TestBed.inject(Store).dispatch(settingsToggleOnline(false));
    expect(handled.day.chosen()).toBe(day);
  });

  it('says on closing what becomes of its changes, and what is missing for that', async () => {
    const { handled, next, nextStep } = open({}, { distributorPortalSelectDeliveryDate: true });
    handled.edit.changeLine(beer, 5);
    (await next('/recalculate')).flush(orderOf(5));
    const ask = (isAgreed: boolean) => {
      const closing = handled.closeRequested();
      const question = read(selectModalEntry(ModalId.confirmationModelCommon))?.data;
      TestBed.inject(ModalService).toggleModal(ModalId.confirmationModelCommon, false, { isAgreed });
      return { closing, question };
    };
    const first = ask(true);
    expect(first.question).toMatchObject({ content: 'distributor.order-dialog.day-first' });
    await first.closing;
    expect(handled.edit.hasChanges()).toBe(true);
    handled.day.chosen.set(new Date());
    const { question } = ask(true);
    expect(question).toMatchObject({ confirm: 'distributor.distributor-order-modal.confirm-edited-order' });
    expect((await nextStep()).request.method).toBe('PUT');
  });

  it('goes on with what was changed when the session ran out', async () => {
    localStorage.setItem(StorageKey.userId, 'u-1');
    const settings = { distributorPortalSelectDeliveryDate: true };
    const { handled } = open({}, settings);
    const day = addDays(new Date(), 3);
    handled.edit.changeLine(beer, 5);
    handled.day.pick(day);
    TestBed.inject(Store).dispatch(authUserLogout());
    TestBed.resetTestingModule();
    const { handled: found, next } = open({}, settings);
    expect([found.order().items[0]?.quantity, found.day.chosen()]).toEqual([5, day]);
    (await next('/recalculate')).flush(orderOf(5));
    localStorage.clear();
  });

  it('waits for a day where the distributor chooses one', () => {
    expect(open({}, { distributorPortalSelectDeliveryDate: true }).handled.missing()).toBe(
      'distributor.order-dialog.day-first',
    );
  });

  it.each([
    ['shown', 10, 10, undefined],
    ['shown, with nothing handed over yet,', 10, 0, undefined],
    ['shown, with nothing handed over in his list either,', 0, 0, undefined],
    ['refused', 10, 10, { status: 403, statusText: 'Forbidden' }],
  ])('keeps what a van sales man hands over, %s the order anew', async (_, listed, now, refusal) => {
    const order = shownOrder(orderOf(10, undefined, listed));
    const { handled, look, next, answer } = open({ isVanSalesManMode: true, order });
    handled.edit.changeLine(beer, 0);
    (await next('/recalculate')).flush({ ...order, items: order.items.slice(1) });
    await vi.waitFor(() => expect(handled.edit.canSave()).toBe(true));
    const saved = handled.confirmChanged();
    await look(orderOf(10, undefined, now), refusal);
    const save = await next();
    expect(save.request.body).toMatchObject({ items: [{ quantity: listed && 1, lineItemId: 'l2' }] });
    save.flush({});
    await saved;
    // His list shows at once what he has saved.
    expect(answer()?.order?.items.map(({ id }) => id)).toEqual(['l2']);
  });
});
