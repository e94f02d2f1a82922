/*
 * Gives a test the same two handles, the edit and a way to save it, whichever dialog the server's
 * editor uses. The test bed is rebuilt with the order server as HTTP backend, then either the
 * customer's or the portal's component is created with that server's order as input. Later saves
 * go through the component to the server.
 */
import { HttpBackend } from '@angular/common/http';
import { TestBed } from '@angular/core/testing';
import { FeatureName } from '#app/core/config/feature-name';
import { StorageKey } from '#app/core/config/storage-key';
import { settingsFetched } from '#app/core/settings/actions';
import { DistributorOrderModal } from '#app/distributor/order-dialog/distributor-order-modal';
import { shownOrder } from '#app/distributor/orders/shown-order';
import { OrderModal } from '#app/order-details/dialog/order-modal';
import type { OrderEdit } from '#app/order-details/index';
import { ModalId } from '#app/ui/modals/modal-id';
import { ModalService } from '#app/ui/modals/modal-service';
import { selectModalEntry } from '#app/ui/modals/store/index';
import { wait } from '../cart-walk/walks';
import { settingsWith } from '../settings-with';
import { read, startStore } from '../store-test-bed';
import type { OrderServer } from './order-server';

interface OrderDialog {
  edit: OrderEdit;
  save: () => Promise<unknown>;
}

/** The dialog in which its user changes the order of this server. It draws nothing, which would take most of the time. */
export async function openDialog(server: OrderServer): Promise<OrderDialog> {
  TestBed.resetTestingModule();
  for (const dialog of [OrderModal, DistributorOrderModal]) TestBed.overrideTemplate(dialog, '');
  localStorage.clear();
  sessionStorage.clear();
  // Has to follow the clearing of the storage, which would remove the user id again.
  localStorage.setItem(StorageKey.userId, 'u-1');
  const { store } = startStore({ provide: HttpBackend, useValue: server });
  const features = [FeatureName.EditOrder, FeatureName.UsePackagesWithCartsAndOrders];
  store.dispatch(settingsFetched(settingsWith(...features)));
  const dialog = server.editor === 'customer' ? openForCustomer(server) : openInPortal(server);
  // The server delays each answer by less than 3000 ms, so this leaves room for three requests in
  // a row.
  await wait(10_000);
  return dialog;
}

function openForCustomer(server: OrderServer): OrderDialog {
  const { componentInstance: dialog, componentRef } = TestBed.createComponent(OrderModal);
  componentRef.setInput('order', server.orderOf());
  // Lets the component take in its order before the edit starts. Nobody awaits that start; the
  // caller's wait gives it time.
  TestBed.tick();
  void dialog.startEdit();
  return { edit: dialog.edit, save: () => dialog.saveEdit() };
}

function openInPortal(server: OrderServer): OrderDialog {
  const { componentInstance: dialog, componentRef } = TestBed.createComponent(DistributorOrderModal);
  const isVanSalesManMode = server.editor === 'van sales man';
  const opened = {
    order: shownOrder(server.orderOf()),
    canManage: true,
    canManageItems: true,
    isVanSalesManMode,
  };
  componentRef.setInput('opened', opened);
  // The store gets the same data as the input, because saving reads the modal's entry from there.
  TestBed.inject(ModalService).toggleModal(ModalId.distributorOrder, true, opened);
  const save = async () => {
    await dialog.confirmChanged();
    // An order that somebody else has changed takes the place of the one that was read.
    const entry = read(selectModalEntry(ModalId.distributorOrder));
    // Once the modal is closed, the component keeps the input it had.
    if (entry?.isOpened) componentRef.setInput('opened', entry.data);
  };
  return { edit: dialog.edit, save };
}
