/*
 * Drives the order dialog of the distributor portal through helpers from the testing folder, and
 * checks what it sends, what it keeps, and which notices or alerts follow. A case changes lines or
 * picks a day, waits for a request, answers it by hand, and then reads the edit, the day, the
 * modal entries of the store or the answer for the list. A changed order has to be recalculated
 * before it can be saved. The promise of a step that sends something is awaited only after its
 * requests were answered, as it would not settle before.
 */
import { TestBed } from '@angular/core/testing';
import { Store } from '@ngrx/store';
import { addDays } from 'date-fns';
import type { Product } from '#app/api/catalog/types';
import type { StoreSettings } from '#app/api/settings/types';
import { authUserLogout } from '#app/core/auth-state/actions';
import { FeatureName } from '#app/core/config/feature-name';
import { StorageKey } from '#app/core/config/storage-key';
import { settingsToggleOnline } from '#app/core/settings/actions';
import { leftOrders } from '#app/order-details/index';
import { ModalId } from '#app/ui/modals/modal-id';
import { ModalService } from '#app/ui/modals/modal-service';
import { selectModalEntry } from '#app/ui/modals/store/index';
import { change, openHandledOrder as open, orderOf, showOrder } from '../../../testing/handled-order';
import { shownAlert } from '../../../testing/shown-alert';
import { read } from '../../../testing/store-test-bed';
import { shownOrder } from '../orders/shown-order';
import { portalOrderAnswered } from './step-news';

describe('an order of a portal', () => {
  // Whoever waits for a request moves the time on.
  beforeEach(() => void vi.useFakeTimers());
  // Undoes the spies too, so that the setItem that throws in one case does not reach the cases
  // after it.
  afterEach(() => {
    vi.useRealTimers();
    vi.restoreAllMocks();
  });

  it('is recalculated once, a second after the last press, and at once when a line leaves it', async () => {
    const { handled, http, root } = open();
    change(handled, 11);
    await vi.advanceTimersByTimeAsync(900);
    // The second press starts the wait again. The 999 ms that follow end 1899 ms after the first
    // press and still bring no request; one more millisecond brings the only one, with 12.
    change(handled, 12);
    await vi.advanceTimersByTimeAsync(999);
    http.expectNone(`${root}/recalculate`);
    await vi.advanceTimersByTimeAsync(1);
    const recalculation = http.expectOne(`${root}/recalculate`);
    expect(recalculation.request.body).toMatchObject({ items: [{ quantity: 12 }, { quantity: 1 }] });
    recalculation.flush(orderOf(12));
    // Lets the answer be taken in before the next change.
    await vi.advanceTimersByTimeAsync(0);
    // A quantity of zero takes the line out. That does not wait for the second to pass, so moving
    // the time on by nothing is enough to see the request.
    change(handled, 0);
    await vi.advanceTimersByTimeAsync(0);
    http.expectOne(`${root}/recalculate`);
  });

  it('is never confirmed as it was before a change', async () => {
    const { handled, http, next, nextStep, answer, root } = open();
    change(handled, 5);
    // With a change that is not saved, confirm settles without a request, however often it is
    // pressed. The changed order goes out through confirmChanged instead, once it has been
    // recalculated.
    await handled.confirm();
    await handled.confirm();
    http.expectNone(`${root}/confirm`);
    // The body is compared as a whole, so a further field with a value would fail here. Both lines
    // have the same sku; lineItemId and isGift tell the paid one from the free one.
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
    // Held as a promise, because it waits for the save that is answered further down.
    const saved = handled.confirmChanged();
    const save = await nextStep();
    expect((save.request.body as { items: object[] }).items).toHaveLength(2);
    save.flush({});
    await saved;
    // The empty object stands for the free line: toMatchObject wants arrays of the same length, so
    // the line has to be there, whatever it holds.
    expect(answer()?.order).toMatchObject({ status: 'Confirmed', items: [{ quantity: 5 }, {}] });
  });

  it('opens also in a browser that is full', () => {
    // Throws as a browser does when its quota is used up. Opening the dialog must not let such a
    // failed write escape.
    vi.spyOn(Storage.prototype, 'setItem').mockImplementation(() => {
      throw new DOMException('Full', 'QuotaExceededError');
    });
    expect(open).not.toThrow();
  });

  it('stays open with its changes when they could not be saved', async () => {
    const { handled, next, nextStep } = open();
    change(handled, 5);
    (await next('/recalculate')).flush(orderOf(5));
    await vi.waitFor(() => expect(handled.edit.canSave()).toBe(true));
    const saved = handled.confirmChanged();
    (await nextStep()).flush(null, { status: 400, statusText: 'No' });
    // After the refusal the order is read again and comes back with its old 10. The dialog still
    // shows 5 as an open change, so the user can try again without entering it anew.
    (await next()).flush(orderOf(10));
    await saved;
    expect([handled.edit.hasChanges(), handled.order().items[0]?.quantity]).toEqual([true, 5]);
    expect(shownAlert()?.type).toBe('error');
  });

  it.each<[string, ...FeatureName[]]>([
    ['the press'],
    ['it was asked why', FeatureName.AddReasonsByDistributorWhenChangeItems],
  ])('is not confirmed without what the server refuses after %s', async (_, ...features) => {
    const { handled, http, next } = open({}, {}, ...features);
    change(handled, 5);
    (await next('/recalculate')).flush(orderOf(5));
    await vi.waitFor(() => expect(handled.edit.canSave()).toBe(true));
    // 500 is entered after 5 was accepted, so confirmChanged starts with an amount that the server
    // has not seen. Its refusal takes the line back to 5, the last amount that was accepted.
    change(handled, 500);
    const confirmed = handled.confirmChanged();
    (await next('/recalculate')).flush(null, { status: 400, statusText: 'No' });
    await vi.waitFor(() => expect(handled.order().items[0]?.quantity).toBe(5));
    // Closes the dialog that asks before saving, with an empty answer, so that nothing waiting for
    // it keeps the promise from settling.
    TestBed.inject(ModalService).toggleModal(ModalId.distributorOrderConfirmEdit, false, {});
    await confirmed;
    // Fails if a request is still open, so a save sent in spite of the refusal would show up here.
    http.verify();
  });

  it('is closed once an earlier step has changed it, also where it was opened again and changed', () => {
    const { handled } = open();
    const isOpened = () => read(selectModalEntry(ModalId.distributorOrder))?.isOpened;
    // Opens the same order again in the store before the line is changed, so there is an unsaved
    // change when the answer of the earlier step arrives.
    TestBed.inject(ModalService).toggleModal(ModalId.distributorOrder, true, { order: orderOf(10) });
    change(handled, 5);
    // The id decides: the answer for o2 leaves the dialog open, the one for o1 closes it although
    // a change would be lost.
    const answered = (id: string) => TestBed.inject(Store).dispatch(portalOrderAnswered({ id, order: null }));
    answered('o2');
    expect(isOpened()).toBe(true);
    answered('o1');
    expect(isOpened()).toBe(false);
  });

  it('takes the place of one that is being changed, also where it can’t be changed itself', () => {
    const { dialog, handled, opened } = open();
    change(handled, 5);
    const order = shownOrder({ ...orderOf(3, 'Confirmed'), id: 'o2' });
    // The same dialog gets another order while the first has an open change. Nothing of the 5 may
    // carry over: o2 shows its own 3, and editing is off because it is already confirmed.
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
    // These changes were left for o1, which now opens as confirmed. They can't be applied any
    // more, so opening the order has to remove them.
    leftOrders.keep({ id: 'o1', number: 'CO1', changes: { before: [], after: [] } });
    open({ order: shownOrder(orderOf(10, 'Confirmed')) });
    expect(leftOrders.find()).toEqual([]);
    localStorage.clear();
  });

  it.each([false, true])(
    'keeps a day that was only picked where its user is signed out: %s',
    (isSignedOut) => {
      localStorage.setItem(StorageKey.userId, 'u-1');
      // The two runs differ only in this token. Without it the user counts as signed out, and only
      // then is the picked day kept when the dialog is destroyed. Left with a running session, the
      // day is given up.
      if (!isSignedOut) localStorage.setItem(StorageKey.bearerToken, '{}');
      const { dialog, handled } = open();
      handled.day.pick(new Date());
      dialog.destroy();
      expect(leftOrders.take('o1') !== undefined).toBe(isSignedOut);
      localStorage.clear();
    },
  );

  it('can be closed while its changes are saved, and its list follows all the same', async () => {
    const { handled, next, nextStep, answer } = open();
    change(handled, 5);
    (await next('/recalculate')).flush(orderOf(5));
    await vi.waitFor(() => expect(handled.edit.canSave()).toBe(true));
    const saved = handled.confirmChanged();
    const save = await nextStep();
    // Settles although the save has no answer yet, which shows that closing does not wait for it.
    // The save then runs to its end without the dialog, and the list still gets the confirmed
    // order.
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
    // Another user takes over while the request is still open. Its answer belongs to u-1, so
    // neither the list nor the notice of a confirmed order may show anything of it.
    localStorage.setItem(StorageKey.userId, 'u-2');
    request.flush({});
    await confirmed;
    const notice = read(selectModalEntry(ModalId.distributorOrderConfirmed));
    expect([answer(), notice?.isOpened]).toEqual([undefined, undefined]);
    localStorage.clear();
  });

  it('asks no more about changes that were discarded', async () => {
    const { handled, next } = open();
    change(handled, 5);
    const late = await next('/recalculate');
    // The recalculation with 5 is already under way. Discarding has to cancel it, or its answer
    // could overwrite the 10 that has just been restored.
    handled.discardChanges();
    const { edit, order } = handled;
    expect([late.cancelled, order().items[0]?.quantity, edit.hasChanges()]).toEqual([true, 10, false]);
  });

  it('gets more of a product in its line, and beside what was given for free', async () => {
    const { handled, next } = open();
    // The order holds 10 paid and 1 free of this sku. The 2 are added to the paid line, which
    // makes 12, while the free line keeps its 1 and no third line appears.
    handled.edit.addProduct({ id: 'beer', sku: '1' } as Product, 2);
    const items = (body: unknown) =>
      (body as { items: { quantity: number }[] }).items.map(({ quantity }) => quantity);
    expect(items((await next('/recalculate')).request.body)).toEqual([12, 1]);
  });

  // A 504 leaves open whether the server has done the step; the 400 below says that it has not
  // done it this time.
  const lost = { status: 504 };
  const refused = { status: 400, body: 'Requested order cannot be updated in current status' };
  const confirmedNotice = ModalId.distributorOrderConfirmed;
  // Each row holds the answer to the confirmation, the status found on looking again, and the
  // notice that is expected. The status found outweighs the first answer: Confirmed counts as
  // success even after a 400. With null the look is refused as well, and the first answer decides:
  // after a 504 only the alert of a failed request appears, after a 400 or 404 the notice.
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
    // Both presses come before any answer. A second confirmation would be left open and fail at
    // verify.
    const steps = [handled.confirm(), handled.confirm()];
    (await nextStep('/confirm')).flush(body, { status, statusText: 'No' });
    const look = await next();
    if (found) look.flush(orderOf(10, found));
    else look.flush(null, { status: 403, statusText: 'No' });
    await Promise.all(steps);
    http.verify();
    // The list calls an order that is sent to the distributor a new order, so the status is
    // renamed before it is compared. For a row with null both sides are undefined: the list gets
    // no order.
    expect(answer()?.order?.status).toBe(found?.replace('Sent to distributor', 'New Order'));
    const notices = [confirmedNotice, ModalId.notifyMe].filter((id) => read(selectModalEntry(id))?.isOpened);
    // He had the right to what he has asked for.
    const failure = notice ? undefined : 'shared.errors.request-failed';
    expect([notices, shownAlert()?.key]).toEqual([notice ? [notice] : [], failure]);
  });

  it('waits, opened again, until it is saved, and takes up what was left of it once that has failed', async () => {
    localStorage.setItem(StorageKey.userId, 'u-1');
    const { handled, next, nextStep, opened } = open();
    change(handled, 5);
    (await next('/recalculate')).flush(orderOf(5));
    await vi.waitFor(() => expect(handled.edit.canSave()).toBe(true));
    const saved = handled.confirmChanged();
    const save = await nextStep();
    // Leaves the change behind as an interrupted edit would, so that the second dialog has
    // something to take up while the first one is still saving.
    leftOrders.keep({ id: 'o1', number: 'CO1', changes: handled.edit.lineChanges()! });
    const again = showOrder(opened).componentInstance;
    TestBed.tick();
    // While the save runs, the second dialog waits and does not take up the 5 yet; the save may
    // still succeed, and then the change would be made already.
    expect([again.isWaiting(), again.edit.hasChanges()]).toEqual([true, false]);
    save.flush('', { status: 400, statusText: 'No' });
    (await next()).flush(orderOf(10));
    await saved;
    TestBed.tick();
    // This request comes from the second dialog: once the save has failed, it takes up the 5 that
    // was left and has it counted anew.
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
        // The answer brings the added product back as a line with an id of its own, beside the two
        // lines that were there.
        const ale = { id: 'l3', productId: 'ale', sku: '2', quantity: 5 };
        (await next('/recalculate')).flush({ ...orderOf(10), items: [...orderOf(10).items, ale] });
        await vi.waitFor(() => expect(handled.edit.canSave()).toBe(true));
      }
      const confirmed = isChangedHere ? handled.confirmChanged() : handled.confirm();
      // The order is found with 12 where it was opened with 10, so it is not confirmed over the
      // other change. The verify below makes sure that no further request went out.
      await look(orderOf(12));
      await confirmed;
      http.verify();
      expect(read(selectModalEntry(ModalId.notifyMe))?.data).toMatchObject({
        content: 'order-history.changed-since-read',
      });
      const entry = read(selectModalEntry(ModalId.distributorOrder));
      expect(entry).toMatchObject({ isOpened: true, data: { canManage: true } });
      // Hands the data that the store now holds back to the dialog, which otherwise would go on
      // with the order as it was first opened.
      dialog.componentRef.setInput('opened', entry?.data);
      TestBed.tick();
      expect(handled.day.chosen()).toEqual(day);
      if (isChangedHere) {
        // Both changes survive: the 12 made elsewhere, the free line, and the 5 that were added
        // here. Where no line was changed here, there is nothing to count anew and the 12 simply
        // appears.
        const items = [{ quantity: 12 }, { isGift: true }, { sku: '2', quantity: 5 }];
        expect((await next('/recalculate')).request.body).toMatchObject({ items });
      } else expect(handled.order().items[0]?.quantity).toBe(12);
      localStorage.clear();
    },
  );

  // The first row gives local midnight of 14 May, as month 4 is May, and expects midnight UTC of
  // the same date in the request. The second expects an explicit null.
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
    // Nothing is missing in either row: the first has a day, and in the second the store lets the
    // order go without one.
    expect(handled.missing()).toBeNull();
    // Not awaited, as the request is never answered in this case.
    void handled.confirm();
    expect((await nextStep('/confirm')).request.body).toEqual({ deliveryDate });
  });

  it.each([true, false])(
    'keeps the day that the customer has asked for, chosen here: %s',
    async (isAsked) => {
      // Two days ahead of the run, so that the day has not passed and counts as still to come.
      const value = `${addDays(new Date(), 2).toISOString().slice(0, 10)}T00:00:00Z`;
      const preferredDeliveryDate = { value, formattedValue: 'Saturday' };
      const order = { ...shownOrder(orderOf(10)), preferredDeliveryDate };
      // With the setting on, the customer's day reaches the request as the proposal in chosen.
      // With it off, chosen stays null and the day is read from the order. Both ways have to send
      // the same.
      const { handled, nextStep } = open({ order }, { distributorPortalSelectDeliveryDate: isAsked });
      void handled.confirm();
      // The day is sent with milliseconds, which the value of the order lacks.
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
    // The proposal follows only the order and whether a day is asked for; it reads the other
    // settings untracked. The dispatch therefore does not reset chosen, and toBe wants the very
    // same Date, not an equal one.
    expect(handled.day.chosen()).toBe(day);
  });

  it('says on closing what becomes of its changes, and what is missing for that', async () => {
    const { handled, next, nextStep } = open({}, { distributorPortalSelectDeliveryDate: true });
    change(handled, 5);
    (await next('/recalculate')).flush(orderOf(5));
    // Starts to close, reads the question and answers it at once. The closing promise is handed
    // back without being awaited, because it waits for that very answer.
    const ask = (isAgreed: boolean) => {
      const closing = handled.closeRequested();
      const question = read(selectModalEntry(ModalId.confirmationModelCommon))?.data;
      TestBed.inject(ModalService).toggleModal(ModalId.confirmationModelCommon, false, { isAgreed });
      return { closing, question };
    };
    // No day is chosen yet, so the question only names what is missing. Agreeing to it saves
    // nothing, and the changes stay.
    const first = ask(true);
    expect(first.question).toMatchObject({ content: 'distributor.order-dialog.day-first' });
    await first.closing;
    expect(handled.edit.hasChanges()).toBe(true);
    // With a day there is nothing missing any more: the next question offers to confirm the edited
    // order, and agreeing to it sends the save.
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
    change(handled, 5);
    handled.day.pick(day);
    TestBed.inject(Store).dispatch(authUserLogout());
    // Drops the injector with its store and dialog, so the 5 and the day can only come back from
    // what was kept outside of it at the logout.
    TestBed.resetTestingModule();
    const { handled: found, next } = open({}, settings);
    expect([found.order().items[0]?.quantity, found.day.chosen()]).toEqual([5, day]);
    // The change that was taken up is counted anew without another press; this answers that
    // request.
    (await next('/recalculate')).flush(orderOf(5));
    localStorage.clear();
  });

  it('waits for a day where the distributor chooses one', () => {
    // The store does not make the day optional, and neither the order nor the user has given one.
    expect(open({}, { distributorPortalSelectDeliveryDate: true }).handled.missing()).toBe(
      'distributor.order-dialog.day-first',
    );
  });

  it('says where the customer wants more of what is taken out here', async () => {
    const { handled, look, next } = open();
    change(handled, 0);
    // The answer holds only the free line, as the paid one has been taken out.
    (await next('/recalculate')).flush({ ...orderOf(10), items: orderOf(10).items.slice(1) });
    await vi.waitFor(() => expect(handled.edit.canSave()).toBe(true));
    const saved = handled.confirmChanged();
    // The customer now wants 12 of the line that was removed here, where it held 10 on opening.
    // The notice therefore joins two messages: that the order has changed, and that the customer's
    // change stands.
    await look(orderOf(12));
    await saved;
    expect(read(selectModalEntry(ModalId.notifyMe))?.data).toMatchObject({
      content: 'order-history.changed-since-read order-details.edit.theirs-stand',
    });
  });
});
