import { Component, forwardRef, Injector } from '@angular/core';
import { toSignal } from '@angular/core/rxjs-interop';
import { TestBed } from '@angular/core/testing';
import { ofType } from '@ngrx/effects';
import { ActionsSubject } from '@ngrx/store';
import { map } from 'rxjs';
import type { Order } from '#app/api/orders/types';
import { UserType } from '#app/api/security/types';
import type { StoreSettings } from '#app/api/settings/types';
import { authUserLoginSuccess } from '#app/core/auth-state/actions';
import { FeatureName } from '#app/core/config/feature-name';
import { settingsFetched, settingsStoreFetched } from '#app/core/settings/actions';
import { HandledOrder } from '#app/distributor/order-dialog/handled-order';
import { PortalFoot } from '#app/distributor/order-dialog/portal-foot';
import type { PortalOrder } from '#app/distributor/order-dialog/portal-order';
import { portalOrderAnswered } from '#app/distributor/order-dialog/step-news';
import { shownOrder } from '#app/distributor/orders/shown-order';
import { OrderEdit } from '#app/order-details/index';
import { ModalId } from '#app/ui/modals/modal-id';
import { ModalService } from '#app/ui/modals/modal-service';
import { settingsWith } from './settings-with';
import { startStore } from './store-test-bed';

/** As the server sends it. */
export const orderOf = (beer: number, status = 'Sent to distributor', delivered = beer) =>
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

/** Changes its first row. */
export const change = ({ edit }: HandledOrder, quantity: number) =>
  edit.changeLine(edit.rows()![0]!, quantity);

@Component({
  imports: [PortalFoot],
  providers: [{ provide: HandledOrder, useExisting: forwardRef(() => Dialog) }, OrderEdit],
  template: '<kav-portal-foot />',
})
class Dialog extends HandledOrder {}

export function showOrder(opened: PortalOrder) {
  const fixture = TestBed.createComponent(Dialog);
  fixture.componentRef.setInput('opened', opened);
  return fixture;
}

/** A portal's dialog with an order, and the server that answers it. */
export function openHandledOrder(
  more: Partial<PortalOrder> = {},
  settings: StoreSettings = {},
  ...features: FeatureName[]
) {
  const { http, store } = startStore();
  store.dispatch(
    authUserLoginSuccess({ user: { userType: UserType.SubDistributor } as never, homePageUrl: '/' }),
  );
  store.dispatch(settingsFetched(settingsWith(...features)));
  store.dispatch(settingsStoreFetched([{ id: '', settings }]));
  const opened = { order: shownOrder(orderOf(10)), canManage: true, canManageItems: true, ...more };
  const dialog = showOrder(opened);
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
