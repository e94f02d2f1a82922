import {
  computed,
  DestroyRef,
  Directive,
  effect,
  inject,
  input,
  linkedSignal,
  untracked,
} from '@angular/core';
import { Store } from '@ngrx/store';
import type { Order } from '#app/api/orders/types';
import { selectUserType } from '#app/core/auth-state/selectors';
import { StorageKey } from '#app/core/config/storage-key';
import { FeaturesService } from '#app/core/features/features-service';
import { isSignedIn } from '#app/core/session/signed-in';
import { selectOnline, selectStoreSettings } from '#app/core/settings/selectors';
import { keepReply } from '#app/core/storage/last-reply';
import {
  injectDisputes,
  leftOrders,
  type LineChanges,
  OrderEdit,
  UnansweredOrders,
} from '#app/order-details/index';
import { withHandedOver } from '#app/order-history/index';
import { injectOnlyLooks } from '#app/products/index';
import { ModalId } from '#app/ui/modals/modal-id';
import { ModalService } from '#app/ui/modals/modal-service';
import { ConfirmedDay } from './confirmed-day';
import { rightsOf } from './order-rights';
import { OrderSteps, type Step } from './order-steps';
import { DistributorEditor, VanSalesEditor } from './portal-editor';
import { injectPaymentNews } from './payment-news';
import type { PortalOrder } from './portal-order';
import { closeWhenAnswered, type Done, StepNews } from './step-news';

const texts = 'distributor.order-dialog.';

/** What the portals' dialog and all its parts know about the order that it shows, and do with it. */
@Directive()
export abstract class HandledOrder {
  private readonly destroyRef = inject(DestroyRef);
  private readonly disputes = injectDisputes();
  private readonly distributorEditor = inject(DistributorEditor);
  private readonly features = inject(FeaturesService);
  private readonly modalService = inject(ModalService);
  private readonly news = inject(StepNews);
  private readonly onlyLooks = injectOnlyLooks();
  private readonly steps = inject(OrderSteps);
  private readonly store = inject(Store);
  private readonly vanSalesEditor = inject(VanSalesEditor);
  private readonly userType = this.store.selectSignal(selectUserType);
  private readonly unanswered = inject(UnansweredOrders);

  /** What the page has opened. */
  readonly opened = input.required<PortalOrder>();

  readonly day = new ConfirmedDay(computed(() => this.opened().order));
  readonly edit = inject(OrderEdit);
  readonly isOnline = this.store.selectSignal(selectOnline);
  readonly settings = computed(() => this.storeSettings() ?? {});
  private readonly storeSettings = this.store.selectSignal(selectStoreSettings);

  private readonly payment = injectPaymentNews(computed(() => this.opened().order));
  /** Its lines are as they were read, or as they are being changed here. What is paid follows the server. */
  readonly order = computed((): Order => ({
    ...(this.edit.order() ?? this.opened().order),
    ...this.payment(),
  }));
  readonly isVanSales = computed(() => Boolean(this.opened().isVanSalesManMode));
  private readonly editor = computed(() =>
    this.isVanSales() ? this.vanSalesEditor : this.distributorEditor,
  );
  readonly rights = computed(() =>
    rightsOf(this.order(), this.opened(), {
      features: this.features,
      onlyLooks: this.onlyLooks(),
      settings: this.settings(),
      userType: this.userType(),
    }),
  );
  /** Each press is sent once, and nothing without the network. */
  readonly isWaiting = computed(() => this.unanswered.has(this.order()) || !this.isOnline());
  /** What the order lacks before anybody can confirm it, as a translation key. */
  readonly missing = computed(() => {
    if (this.opened().isOpcoDistributorMode) return null;
    if (this.edit.isEmptied() || !this.order().items.length) return 'order-details.edit.no-products';
    if (this.rights().choosesDay && this.day.isMissing()) return `${texts}day-first`;
    return this.edit.unjoined();
  });
  /** The caption of the button that keeps changes, a translation key. */
  readonly keeping = computed(() =>
    this.isVanSales()
      ? 'shared.modals.order.save-edit'
      : 'distributor.distributor-order-modal.confirm-edited-order',
  );

  /** The order that may have been left with changes, until they are taken up. */
  private readonly left = linkedSignal<Order | null>(() => this.opened().order);

  constructor() {
    effect(() => {
      const { order } = this.opened();
      untracked(() => {
        // What may be done is judged by this order, not by the one that was open before.
        this.edit.end();
        if (this.rights().canEdit) this.startEdit(order);
      });
    });
    effect(() => {
      const order = this.left();
      // Changes on their way may have been saved in a moment.
      if (!order || this.unanswered.has(order)) return;
      untracked(() => {
        this.left.set(null);
        // What was left of an order that has moved on is over, or the page would open it at each visit.
        this.resume(order);
      });
    });
    closeWhenAnswered(ModalId.distributorOrder, () => this.opened().order);
    this.keepCopy();
    this.destroyRef.onDestroy(() => this.leave());
  }

  discardChanges(): void {
    this.startEdit(this.opened().order);
  }

  /** Nobody has to wait for a step that is on its way: what becomes of it is told also without the dialog. */
  async closeRequested(): Promise<void> {
    if (this.edit.hasChanges() && !this.edit.isSaving()) {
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
    this.modalService.toggleModal(ModalId.distributorOrder, false);
  }

  async confirm(): Promise<void> {
    // A quantity may have been changed by the very click that leads here.
    if (this.edit.hasChanges() || this.hasDayPassed()) return;
    const seen = this.opened().order;
    await this.tell(this.unanswered.send(seen, this.steps.confirm(seen, this.day.sent())), 'confirmed');
  }

  async confirmChanged(): Promise<void> {
    if (this.hasDayPassed() || this.missing()) return;
    const { refusals } = this.edit;
    // What is picked belongs to the changes, also where somebody else has changed the order.
    this.edit.joining()?.add?.();
    const seen = this.opened().order;
    const changes = this.edit.lineChanges();
    if (this.isVanSales()) {
      const kept = this.edit.save((order, lines, now) =>
        this.steps.keepDelivered(seen, { order, lines, now }),
      );
      return this.tell(kept, 'saved', changes);
    }
    const asksWhy = this.features.AddReasonsByDistributorWhenChangeItems;
    const answer = asksWhy
      ? await this.modalService.ask(ModalId.distributorOrderConfirmEdit, { order: this.order() })
      : {};
    if (!answer) return;
    const terms = { deliveryDate: this.day.sent(), ...answer };
    const confirmed = this.edit.save(
      (order, lines, now) => this.steps.confirmChanged(seen, { order, lines, now }, terms),
      refusals,
    );
    await this.tell(confirmed, 'confirmed', changes);
  }

  reject(): void {
    this.askWhy(ModalId.distributorOrderReject);
  }

  cancel(): void {
    this.askWhy(ModalId.distributorOrderRejectList);
  }

  async dispatch(): Promise<void> {
    if (this.edit.hasChanges()) return;
    const order = this.order();
    await this.tell(this.unanswered.send(order, this.steps.dispatch(order)), 'dispatched');
  }

  async deliver(): Promise<void> {
    if (this.edit.hasChanges()) return;
    const order = this.order();
    await this.tell(this.unanswered.send(order, this.steps.deliver(order)), 'delivered');
  }

  confirmDelivery(): void {
    const id = ModalId.distributorOrderConfirmReceivedCondition;
    this.modalService.toggleModal(id, true, { order: this.order() });
  }

  private askWhy(
    question: typeof ModalId.distributorOrderReject | typeof ModalId.distributorOrderRejectList,
  ): void {
    if (this.edit.hasChanges()) return;
    this.modalService.toggleModal(question, true, { order: this.order() });
  }

  /** The dialog goes on with an order that somebody else has changed, and with what was chosen here. */
  private async tell(asked: Promise<Step | null>, done: Done, changes?: LineChanges | null): Promise<void> {
    const { order } = this.opened();
    const editor = this.editor();
    const day = this.day.picked;
    const step = await asked;
    const changed = step?.hasChanged ? step.order : null;
    if (changed && (changes || day)) this.keep(order, changes, day);
    const disputes = changed && changes ? this.disputes(changes, changed, order, editor) : [];
    await this.news.tell(order, asked, done, disputes);
  }

  /** Only who has a field for it can choose another one. */
  private hasDayPassed(): boolean {
    return this.day.forgetPassed() && this.rights().choosesDay;
  }

  private startEdit(order: Order): void {
    this.edit.start(this.isVanSales() ? withHandedOver(order) : order, this.editor());
  }

  /**
   * Keeps the changes for the next look at the order. Whoever closes the dialog himself was asked before, and leaves none.
   * A day alone is kept only for whoever was signed out over it.
   */
  private leave(): void {
    const changes = this.edit.lineChanges();
    const day = this.day.picked;
    if (changes || (day && !isSignedIn())) this.keep(this.opened().order, changes, day);
  }

  private keep({ id, number }: Order, changes: LineChanges | null | undefined, day: Date | null): void {
    leftOrders.keep({ id, number, changes: changes ?? { before: [], after: [] }, day });
  }

  private resume({ id }: Order): void {
    const left = leftOrders.take(id);
    if (!left) return;
    this.edit.resume(left.changes);
    if (left.day) this.day.pick(new Date(left.day));
  }

  /** The lines as they are being changed, for others who look there. A browser that is full does without them. */
  private keepCopy(): void {
    const key = () =>
      this.isVanSales() ? StorageKey.vanSalesManOrderItems : StorageKey.distributorOrderItems;
    effect(() => keepReply(key(), this.order().items));
    this.destroyRef.onDestroy(() => localStorage.removeItem(key()));
  }
}
