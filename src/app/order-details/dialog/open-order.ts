import { computed, DestroyRef, Directive, effect, inject, input, signal, untracked } from '@angular/core';
import { createSelector, Store } from '@ngrx/store';
import { ignoreElements, map, Observable, of, switchMap, timer } from 'rxjs';
import { type Order, OrderStatus } from '#app/api/orders/types';
import { Permissions } from '#app/core/session/permissions';
import { ProductService } from '#app/catalog/index';
import { selectAuthUser } from '#app/core/auth-state/selectors';
import { PageName } from '#app/core/config/page-name';
import { injectCountryRules } from '#app/core/country/inject-country-rules';
import { isPast } from '#app/core/dates/is-past';
import { FeaturesService } from '#app/core/features/features-service';
import { injectTexts } from '#app/core/language/texts';
import { AlertService } from '#app/core/messages/alert-service';
import {
  selectListsCreditNotes,
  selectOnline,
  selectSettingsData,
  selectStoreSettings,
} from '#app/core/settings/selectors';
import {
  CancellationRights,
  hasBecome,
  injectOrderName,
  isChangedOrPaid,
  isOrderedBy,
  OrderAmount,
  orderOpened,
  PaymentRights,
  selectKnownOrders,
  selectSearchOrdersCriteria,
  updateOrder,
} from '#app/order-history/index';
import { isAwaited } from '#app/payments/index';
import { ModalId } from '#app/ui/modals/modal-id';
import { ModalService } from '#app/ui/modals/modal-service';
import { CurrencyFormatPipe } from '#app/ui/pipes/currency-format';
import { readingTime } from '#app/ui/reading-time';
import { CustomerEditor } from '../edit/customer-editor';
import { injectDisputes } from '../edit/disputes';
import { leftOrders } from '../edit/left-orders';
import type { LineChanges } from '../edit/line-changes';
import { OrderEdit } from '../edit/order-edit';
import type { EditedLine } from '../edit/order-editor';
import { UnansweredOrders } from '../edit/unanswered-orders';
import { IssueDraft } from './issue-draft';
import { goodsOf } from './order-goods';
import { rightsOf } from './order-rights';

const selectSurroundings = createSelector(
  selectSettingsData,
  selectStoreSettings,
  selectAuthUser,
  selectOnline,
  selectSearchOrdersCriteria,
  selectListsCreditNotes,
  (appSettings, settings = {}, user, isOnline, criteria, listsCreditNotes) => ({
    appSettings,
    settings,
    user,
    isOnline,
    listsCreditNotes,
    /** An external order comes from another system, which keeps its papers. */
    isExternal: Boolean(criteria?.isExternalOrders),
  }),
);

/** What the customer's dialog and all its parts know about the order that it shows. */
@Directive()
export abstract class OpenOrder {
  protected readonly alertService = inject(AlertService);
  private readonly cancellationRights = inject(CancellationRights);
  private readonly currencyFormat = inject(CurrencyFormatPipe);
  private readonly destroyRef = inject(DestroyRef);
  private readonly disputes = injectDisputes();
  private readonly editor = inject(CustomerEditor);
  protected readonly modalService = inject(ModalService);
  private readonly nameOf = injectOrderName();
  private readonly orderAmount = inject(OrderAmount);
  private readonly paymentRights = inject(PaymentRights);
  private readonly productService = inject(ProductService);
  private readonly store = inject(Store);
  private readonly textOf = injectTexts();
  private readonly unanswered = inject(UnansweredOrders);
  private readonly known = this.store.selectSignal(selectKnownOrders);

  /** The order as its opener had it. */
  readonly order = input.required<Order>();
  readonly isReadOnly = input(false);

  readonly rules = injectCountryRules();
  readonly features = inject(FeaturesService);
  readonly edit = inject(OrderEdit);
  readonly report = inject(IssueDraft);
  readonly surroundings = this.store.selectSignal(selectSurroundings);
  readonly mayOrder = inject(Permissions).mayOrder;
  readonly maySeePrices = inject(Permissions).maySeePrices;
  /** The dialog shows the papers of the order in place of its products. */
  readonly showsDocuments = signal(false);

  /** The order as the store has it now: its status may change while it is open. */
  readonly stored = computed(() => this.known().find(({ id }) => id === this.order().id) ?? this.order());
  readonly shown = computed(() => this.edit.order() ?? this.stored());

  readonly goods = computed(() => {
    const rows = this.edit.rows();
    // By amounts, a row would move with each press.
    if (rows) return goodsOf({ ...this.shown(), items: rows });
    return goodsOf(
      this.shown(),
      this.surroundings().listsCreditNotes
        ? (line) => this.productService.setProductPrice(line, PageName.ORDERMODAL).actualPrice
        : undefined,
    );
  });

  /** By which messages name the order: its dialog may be closed by then. */
  readonly name = computed(() => this.nameOf(this.order()));
  /** Nobody knows how the order stands, so nothing else is done with it. */
  readonly isUnanswered = computed(() => this.unanswered.has(this.order()));
  readonly isEditOver = isPast(() => this.stored().editEndDate);
  private readonly isCancelOver = isPast(() => this.stored().cancelEndDate);
  /** Judged by the order as it stands: unsaved changes may leave less of it than is paid. */
  readonly rights = computed(() => {
    const order = this.stored();
    const isPaymentAwaited = isAwaited(order);
    return rightsOf(order, {
      features: this.features,
      mayOrder: this.mayOrder(),
      isOnline: this.surroundings().isOnline,
      canCancel: this.cancellationRights.includes(order, { isTimeUp: this.isCancelOver(), isPaymentAwaited }),
      canPay: this.paymentRights.isOffered(order),
      isPayable: this.paymentRights.isPayable(order),
      isPaymentAwaited,
      isReadOnly: this.isReadOnly(),
      isEditOver: this.isEditOver(),
    });
  });

  /** The order could still be cancelled if nobody had paid for it. */
  readonly isHeldByPayment = computed(() => {
    const unpaid = { ...this.stored(), isPaymentPaid: false };
    const moment = { isTimeUp: this.isCancelOver(), isPaymentAwaited: false };
    return !this.rights().canCancel && this.cancellationRights.includes(unpaid, moment);
  });

  /** Only who has ordered may see where the truck is. */
  readonly trackingPage = computed(() => {
    const { deliveryTrackingLink, invoiceStatus, number, status } = this.shown();
    const isOwn = isOrderedBy(this.shown(), this.surroundings().user);
    const isRevised = invoiceStatus?.toLowerCase() === 'revised';
    const canTrack =
      this.features.EnableGPSTracking &&
      deliveryTrackingLink &&
      isOwn &&
      !isRevised &&
      status !== OrderStatus.Cancelled;
    return canTrack ? ['/orders', number, 'track-order'] : null;
  });

  constructor() {
    effect(() => {
      const order = this.order();
      untracked(() => this.store.dispatch(orderOpened(order)));
    });
    this.destroyRef.onDestroy(() => this.leaveEdit());
  }

  /** Goes on with the changes that were left in this order. They wait where it can't be read, or is closed meanwhile. */
  async startEdit(): Promise<void> {
    const order = await this.editor.renew(this.shown());
    // On a slow network, another press may have led there before.
    if (!order || this.destroyRef.destroyed || this.edit.isOn()) return;
    this.beginEdit(order, leftOrders.take(order.id)?.changes);
  }

  private beginEdit(order: Order, changes?: LineChanges): void {
    // The distributor may have moved on with it, or somebody has paid for it.
    if (!this.rights().canEdit) return;
    this.edit.start(order, this.editor);
    if (!changes) return;
    this.edit.resume(changes);
    const disputes = this.disputes(changes, order, this.order(), this.editor);
    if (disputes.length) this.tellOthers(disputes);
  }

  async resumeEdit(): Promise<void> {
    const isLeft = leftOrders.find().some(({ id }) => id === this.order().id);
    if (!isLeft || this.isReadOnly()) return;
    await this.startEdit();
    // They may have arrived, though nobody has heard of it.
    if (!this.edit.hasChanges()) this.edit.end();
  }

  /** Whoever closes the order himself was asked before, and leaves no changes. */
  private leaveEdit(changes = this.edit.lineChanges()): void {
    const { id, number } = this.order();
    if (changes) leftOrders.keep({ id, number, changes });
  }

  /** Where somebody else has changed the order or paid it, its customer reads it anew before he saves. */
  async saveEdit(): Promise<boolean> {
    const seen = this.edit.seen();
    const answer = await this.edit.save((order, lines, now) => {
      if (!seen || !isChangedOrPaid(now, seen))
        return this.saveAtPriceRead(order, lines).pipe(map(() => ({ now, unsaved: null })));
      this.store.dispatch(updateOrder(now));
      // An earlier press may have saved it, and nobody heard of it.
      return of({ now, unsaved: hasBecome(now, order) ? null : this.edit.lineChanges() });
    });
    if (!answer?.unsaved) return answer !== null;
    this.tellOthers();
    if (this.destroyRef.destroyed) this.leaveEdit(answer.unsaved);
    else this.beginEdit(answer.now, answer.unsaved);
    return false;
  }

  /** Nothing comes where the order costs more than its customer has read: he reads the new total, and decides anew. */
  private saveAtPriceRead(order: Order, lines: readonly EditedLine[]): Observable<Order> {
    if (!this.orderAmount.isVisible(order)) return this.editor.save(order, lines);
    return this.editor.recalculate(order, lines).pipe(
      switchMap((priced) => {
        const [before, after] = [this.orderAmount.cost(order), this.orderAmount.cost(priced)];
        if (after <= before) return this.editor.save(order, lines);
        this.edit.showPrices(priced);
        const values = { before: this.write(before), after: this.write(after) };
        this.alertService.say('error', this.textOf('order-details.edit.risen', values), {
          about: this.name(),
        });
        return timer(readingTime).pipe(ignoreElements());
      }),
    );
  }

  /** Also which of his quantities stand in place of this customer's. */
  private tellOthers(disputes: readonly string[] = []): void {
    const text = [this.textOf('order-history.changed-since-read'), ...disputes].join(' ');
    this.alertService.say('error', text, { about: this.name() });
  }

  /** Its customer may have closed it before, and opened another order. */
  close(): void {
    if (!this.destroyRef.destroyed) this.modalService.toggleModal(ModalId.order, false);
  }

  /** Points look otherwise than money. */
  write(amount: number): string {
    const { currencyFormat, loyaltyCurrencyFormat } = this.surroundings().settings;
    const format = this.order().isBonusPointsOrder ? loyaltyCurrencyFormat : currencyFormat;
    return this.currencyFormat.transform(amount, format);
  }
}
