import { computed, DestroyRef, effect, inject, Injectable, Signal, untracked } from '@angular/core';
import { Store } from '@ngrx/store';
import { firstValueFrom, of } from 'rxjs';
import { type Order, OrderStatus } from '#app/api/orders/types';
import { selectUserType } from '#app/core/auth-state/selectors';
import { StorageKey } from '#app/core/config/storage-key';
import { FeaturesService } from '#app/core/features/features-service';
import { selectOnline, selectStoreSettings } from '#app/core/settings/selectors';
import { injectTexts } from '#app/core/language/texts';
import { leftOrder, OrderEdit } from '#app/order-details/index';
import { OrderStatusesTranslateService } from '#app/order-history/index';
import { injectOnlyLooks } from '#app/products/index';
import { ModalId } from '#app/ui/modals/modal-id';
import { ModalService } from '#app/ui/modals/modal-service';
import { HeaderNotificationsService } from '#app/ui/toast/notifications-service';
import { SeenStatus } from '../order-list/seen-status';
import { OrderOutcome } from '../orders/order-outcome';
import { ConfirmedDay } from './confirmed-day';
import { rightsOf } from './order-rights';
import { OrderSteps, Step } from './order-steps';
import { DistributorEditor, VanSalesEditor } from './portal-editor';
import type { PortalOrder, PortalOrderAnswer } from './portal-order';
import { Sending } from './sending';

const texts = 'distributor.order-dialog.';
const refusedDelivery = 'Order delivery cannot be confirmed in current order status';

/** What has become of an order, by the name of its text. */
type Done = 'cancelled' | 'delivered' | 'dispatched' | 'rejected' | 'saved';

/** What the portals' dialog and all its parts know about the order that it shows, and do with it. */
@Injectable()
export class HandledOrder {
  private readonly destroyRef = inject(DestroyRef);
  private readonly distributorEditor = inject(DistributorEditor);
  private readonly features = inject(FeaturesService);
  private readonly modalService = inject(ModalService);
  private readonly notifications = inject(HeaderNotificationsService);
  private readonly onlyLooks = injectOnlyLooks();
  private readonly outcome = inject(OrderOutcome);
  private readonly seenStatus = inject(SeenStatus);
  private readonly statusTexts = inject(OrderStatusesTranslateService);
  private readonly steps = inject(OrderSteps);
  private readonly store = inject(Store);
  private readonly textOf = injectTexts();
  private readonly vanSalesEditor = inject(VanSalesEditor);
  private readonly userType = this.store.selectSignal(selectUserType);
  private readonly sending = inject(Sending);

  /** What the page has opened. The dialog sets it before anything reads it. */
  opened!: Signal<PortalOrder>;

  readonly day = inject(ConfirmedDay);
  readonly edit = inject(OrderEdit);
  readonly isOnline = this.store.selectSignal(selectOnline);
  readonly settings = computed(() => this.storeSettings() ?? {});
  private readonly storeSettings = this.store.selectSignal(selectStoreSettings);

  readonly order = computed(() => this.edit.order() ?? this.opened().order);
  readonly isVanSales = computed(() => Boolean(this.opened().isVanSalesManMode));
  readonly rights = computed(() =>
    rightsOf(this.order(), this.opened(), {
      features: this.features,
      onlyLooks: this.onlyLooks(),
      settings: this.settings(),
      userType: this.userType(),
    }),
  );
  /** Each press is sent once, and nothing without the network. */
  readonly isWaiting = computed(() => this.sending.isOn() || this.edit.isSaving() || !this.isOnline());
  /** What the order lacks before anybody can confirm it, as a translation key. */
  readonly missing = computed(() => {
    if (this.opened().isOpcoDistributorMode) return null;
    if (!this.order().items.length) return `${texts}no-products`;
    return !this.isVanSales() && this.day.isMissing() ? `${texts}day-first` : null;
  });
  /** The caption of the button that keeps changes, a translation key. */
  readonly keeping = computed(() =>
    this.isVanSales()
      ? 'shared.modals.order.save-edit'
      : 'distributor.distributor-order-modal.confirm-edited-order',
  );

  constructor() {
    effect(() => {
      const { order } = this.opened();
      untracked(() => {
        if (!this.rights().canEdit) return;
        this.startEdit(order);
        this.resume(order);
      });
    });
    this.keepCopy();
    this.destroyRef.onDestroy(() => this.leave());
  }

  /** By the time of an answer the user may be elsewhere, with another order. */
  close(answer?: PortalOrderAnswer): void {
    if (!this.destroyRef.destroyed) this.modalService.toggleModal(ModalId.distributorOrder, false, answer);
  }

  discardChanges(): void {
    this.startEdit(this.opened().order);
  }

  /** A step that is on its way closes the dialog by itself, and tells the page what it has changed. */
  async closeRequested(): Promise<void> {
    if (this.sending.isOn() || this.edit.isSaving()) return;
    if (this.edit.hasChanges()) {
      const missing = this.missing();
      const answer = await this.modalService.ask(ModalId.confirmationModelCommon, {
        title: `${texts}changed`,
        content: missing ?? `${texts}changes-lost`,
        cancel: 'shared.modals.order.cancel-edit',
        confirm: missing ? 'shared.modals.order-document-download.back' : this.keeping(),
      });
      if (!answer) return;
      if (answer.isAgreed) return missing ? undefined : this.confirmChanged();
      this.edit.end();
    }
    this.close();
  }

  async confirm(): Promise<void> {
    // A quantity may have been changed by the very click that leads here.
    if (this.edit.hasChanges() || this.day.forgetPassed()) return;
    const confirmed = this.steps.confirm(this.order(), this.day.sent());
    const step = await this.sending.send(this.steps.unlessChanged(this.opened().order, confirmed));
    if (this.finish(step)) this.modalService.toggleModal(ModalId.distributorOrderConfirmed, true);
  }

  async confirmChanged(): Promise<void> {
    if (!this.order().items.length || this.day.forgetPassed() || this.missing()) return;
    if (this.isVanSales()) {
      const kept = await this.edit.save((order, lines) => this.steps.keepDelivered(order, lines));
      this.finish(kept, 'saved');
      return;
    }
    const asksWhy = this.features.AddReasonsByDistributorWhenChangeItems;
    const answer = asksWhy
      ? await this.modalService.ask(ModalId.distributorOrderConfirmEdit, { order: this.order() })
      : {};
    if (!answer) return;
    const terms = { deliveryDate: this.day.sent(), ...answer };
    const seen = this.opened().order;
    const changes = this.edit.lineChanges();
    const step = await this.edit.save((order, lines, now) =>
      this.steps.unlessChanged(seen, this.steps.confirmChanged(order, lines, terms), of(now)),
    );
    if (step?.hasNewLines) this.leave(changes);
    if (this.finish(step)) this.modalService.toggleModal(ModalId.distributorOrderConfirmed, true);
  }

  async reject(): Promise<void> {
    const order = this.order();
    this.finish(await this.modalService.ask(ModalId.distributorOrderReject, { order }), 'rejected');
  }

  async cancel(): Promise<void> {
    const order = this.order();
    this.finish(await this.modalService.ask(ModalId.distributorOrderRejectList, { order }), 'cancelled');
  }

  async dispatch(): Promise<void> {
    this.finish(await this.sending.send(this.steps.dispatch(this.order())), 'dispatched');
  }

  async deliver(): Promise<void> {
    if (this.edit.hasChanges()) return;
    this.finish(await this.sending.send(this.steps.deliver(this.order())), 'delivered');
  }

  async confirmDelivery(): Promise<void> {
    const order = this.order();
    const reply = await this.modalService.ask(ModalId.distributorOrderConfirmReceivedCondition, { order });
    if (!reply) return;
    const found = await firstValueFrom(this.outcome.read(order.id)).catch(() => null);
    this.close({ order: found });
    const { errors = [], succeeded } = reply;
    if (succeeded || found?.status === OrderStatus.Delivered) return this.tellDone('delivered');
    const isOutdated = errors.includes(refusedDelivery) || !errors.length;
    if (isOutdated) this.tellMovedOn(found);
    else this.tell(`${errors.join('. ')}.`);
  }

  private startEdit(order: Order): void {
    this.edit.start(order, this.isVanSales() ? this.vanSalesEditor : this.distributorEditor);
  }

  /**
   * Keeps the changes for the next look at the order. Whoever closes the dialog himself was asked before, and leaves none.
   */
  private leave(changes = this.edit.lineChanges()): void {
    const { id, number } = this.opened().order;
    if (changes) leftOrder.keep({ id, number, changes, day: this.day.picked });
  }

  private resume({ id }: Order): void {
    if (leftOrder.find()?.id !== id) return;
    const left = leftOrder.take();
    if (!left) return;
    this.edit.resume(left.changes);
    if (left.day) this.day.pick(new Date(left.day));
  }

  /** Leaves the dialog open where nothing has happened. Tells whether the step was made. */
  private finish(step: Step | null, done?: Done): boolean {
    if (!step) return false;
    this.close(step);
    if (step.hasNewLines) this.tell(`${texts}changed-by-customer`);
    else if (step.hasMovedOn) this.tellMovedOn(step.order);
    else if (done) this.tellDone(done);
    return !step.hasNewLines && !step.hasMovedOn;
  }

  /** Said above the list, since the dialog has closed by then, and the order may have left the list. */
  private tellDone(done: Done): void {
    this.notifications.showNotification(this.textOf(`${texts}done.${done}`, { number: this.order().number }));
  }

  private tellMovedOn(order: Order | null): void {
    const status = order && this.statusTexts.nameOf(this.seenStatus.of(order.extendedStatus));
    this.tell(
      status
        ? this.textOf(`${texts}moved-on`, { status })
        : 'shared.modals.cancel-order-confirmation.order-changed',
    );
  }

  /** Opens a notice with this text, or with the one of this key. */
  private tell(content: string): void {
    this.modalService.toggleModal(ModalId.notifyMe, true, {
      isNotification: true,
      title: `${texts}refused`,
      content,
    });
  }

  /** The lines as they are being changed, for others who look there. Nothing here reads them back. */
  private keepCopy(): void {
    const key = () =>
      this.isVanSales() ? StorageKey.vanSalesManOrderItems : StorageKey.distributorOrderItems;
    effect(() => localStorage.setItem(key(), JSON.stringify(this.order().items)));
    this.destroyRef.onDestroy(() => localStorage.removeItem(key()));
  }
}
