/*
 * Lists the refused orders and those that have lost their delivery day, and lets the customer
 * choose another day, take an order back or forget it. The list is derived from WaitingOrders, so
 * the handlers change only that store and the list follows by itself. Taking back needs a request
 * first: meanwhile isBusy disables the buttons, and hasFailed shows an error if it fails. Once no
 * order is left, the dialog closes itself.
 */
import { Component, computed, effect, inject, signal } from '@angular/core';
import { TranslatePipe } from '@ngx-translate/core';
import { OfflineOrders, type Waiting, WaitingOrders } from '#app/cart/index';
import { ButtonComponent } from '#app/ui/button/button';
import { ModalId } from '#app/ui/modals/modal-id';
import { ModalService } from '#app/ui/modals/modal-service';
import { DateFormatPipe } from '#app/ui/pipes/date-format';

/** The orders placed without the network that cannot go on without the customer. */
@Component({
  selector: 'kav-waiting-orders',
  imports: [ButtonComponent, DateFormatPipe, TranslatePipe],
  template: `
    <header class="modal__head">
      <h2 class="modal__title">{{ 'offline.orders.title' | translate }}</h2>
    </header>
    <div class="modal__content">
      @for (order of orders(); track order.id) {
        <section class="order">
          <p>
            <b>{{ (order.days ? 'offline.orders.day-gone' : 'offline.orders.refused') | translate }}</b>
            {{ order.fulfillmentCenterName }}
          </p>
          <ul>
            @for (line of order.lines; track line.id) {
              <li>{{ line.name }}</li>
            }
          </ul>
          @if (order.days?.length) {
            <p>{{ 'offline.orders.choose-day' | translate }}</p>
            <div class="order__actions">
              @for (day of order.days; track day) {
                <kav-button
                  buttonType="button"
                  modifier="rounded bordered"
                  [caption]="day | dateFormat: 'EEE d MMMM'"
                  [disabled]="isBusy()"
                  (kavClick)="chooseDay(order, day)"
                />
              }
            </div>
          }
          <div class="order__actions">
            @if (offlineOrders.canTakeBack(order)) {
              <kav-button
                buttonType="button"
                modifier="rounded common"
                [caption]="'offline.orders.take-back' | translate"
                [disabled]="isBusy()"
                (kavClick)="takeBack(order)"
              />
            }
            <kav-button
              buttonType="button"
              modifier="rounded bordered"
              [caption]="'offline.orders.forget' | translate"
              [disabled]="isBusy()"
              (kavClick)="forget(order)"
            />
          </div>
        </section>
      }
      @if (hasFailed()) {
        <p role="alert">{{ 'shared.errors.request-failed' | translate }}</p>
      }
    </div>
  `,
  styles: `
    .order + .order {
      margin-block-start: var(--space-4);
      padding-block-start: var(--space-4);
      border-block-start: 1px solid var(--color-line);
    }
    .order__actions {
      display: flex;
      flex-wrap: wrap;
      gap: var(--space-2);
      margin-block-start: var(--space-3);
    }
  `,
})
export class WaitingOrdersDialog {
  private readonly modalService = inject(ModalService);
  private readonly waiting = inject(WaitingOrders);

  protected readonly offlineOrders = inject(OfflineOrders);
  /**
   * Refused orders come first. The template tells the two kinds apart by days: even an empty array
   * counts as a lost day, but then there are no day buttons to show.
   */
  protected readonly orders = computed(() => [...this.waiting.refused(), ...this.waiting.withoutDay()]);
  protected readonly isBusy = signal(false);
  protected readonly hasFailed = signal(false);

  constructor() {
    // Runs once at the start as well, so a dialog opened with nothing to show closes at once.
    effect(() => {
      if (!this.orders().length) this.modalService.toggleModal(ModalId.waitingOrders, false);
    });
  }

  protected chooseDay({ id, orderRequests }: Waiting, day: string): void {
    // The day must come as a bare calendar date, since midnight in UTC is appended to it as text.
    const preferredDeliveryDate = `${day}T00:00:00.000Z`;
    // Clearing days goes together with the new date, as the template asks for a day as long as
    // days has entries. The spread keeps the rest of the request as it was.
    this.waiting.change(id, {
      days: undefined,
      orderRequests: { ...orderRequests, preferredDeliveryDate },
    });
  }

  /**
   * The order leaves the list only after the request has succeeded. After a failure it stays, and
   * the buttons work again for another try.
   */
  protected takeBack(order: Waiting): void {
    this.isBusy.set(true);
    this.hasFailed.set(false);
    this.offlineOrders.takeBack(order).subscribe({
      // forget also resets isBusy, so success needs no reset of its own.
      next: () => this.forget(order),
      error: () => {
        this.hasFailed.set(true);
        this.isBusy.set(false);
      },
    });
  }

  protected forget({ id }: Waiting): void {
    this.isBusy.set(false);
    this.waiting.forget(id);
  }
}
