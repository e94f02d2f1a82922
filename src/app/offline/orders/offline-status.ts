/*
 * Draws up to three lines: the mode and the network with the number of waiting orders, the orders
 * that need the user, and a text message nobody has answered for yet. What they show is derived
 * from ModeChange, ConnectionService, WaitingOrders and SmsOrder, so the component keeps no state
 * of its own. Its buttons lead to ModeChange, to the dialog of waiting orders or to SmsQuestion.
 */
import { Component, computed, inject } from '@angular/core';
import { TranslatePipe } from '@ngx-translate/core';
import { SmsOrder, WaitingOrders } from '#app/cart/index';
import { Icon } from '#app/ui/icon/icon';
import { ModalId } from '#app/ui/modals/modal-id';
import { ModalService } from '#app/ui/modals/modal-service';
import { ConnectionService } from '../connection-service';
import { ModeChange } from '../mode-change';
import { SmsQuestion } from './sms-question';

/** Under the header of every page: that there is no network or the user has left it, and what waits. */
@Component({
  selector: 'kav-offline-status',
  imports: [Icon, TranslatePipe],
  template: `
    @if (!modeChange.isOnline() || !hasNetwork() || count()) {
      <div class="status" role="status">
        <kav-icon [name]="modeChange.isOnline() && hasNetwork() ? 'info' : 'careful'" />
        @let condition = text() | translate;
        @if (count(); as count) {
          <button class="status__text status__text--more" type="button" (click)="showOrders()">
            {{ condition }}
            <span class="status__link">{{ 'offline.status.waiting' | translate: { count } }}</span>
          </button>
        } @else {
          <span class="status__text">{{ condition }}</span>
        }
        @if (!modeChange.isOnline()) {
          <button class="status__action" type="button" (click)="modeChange.goOnline()">
            {{
              (canSend() ? 'offline.status.send' : 'shared.modals.unavailable-in-offline-modal.go-online')
                | translate
            }}
          </button>
        } @else if (canGoOn()) {
          <button class="status__action" type="button" (click)="modeChange.goOffline()">
            {{ 'offline.status.work-offline' | translate }}
          </button>
        }
      </div>
    }
    @if (request(); as request) {
      <div class="status status--wrong" role="alert">
        <kav-icon name="error" />
        <span class="status__text">{{ request | translate }}</span>
        <button class="status__action" type="button" (click)="showOrders()">
          {{ 'offline.status.see' | translate }}
        </button>
      </div>
    }
    @if (smsOrder.unanswered()) {
      <div class="status" role="status">
        <kav-icon name="info" />
        <span class="status__text">{{ 'offline.sms.title' | translate }}</span>
        <button class="status__action" type="button" (click)="smsQuestion.ask()">
          {{ 'offline.sms.answer' | translate }}
        </button>
      </div>
    }
  `,
  styleUrl: './offline-status.css',
})
export class OfflineStatus {
  private readonly modalService = inject(ModalService);

  protected readonly modeChange = inject(ModeChange);
  protected readonly hasNetwork = inject(ConnectionService).hasNetwork;
  protected readonly smsOrder = inject(SmsOrder);
  /**
   * ask() leaves the message unanswered when its dialog is closed without an answer, and the third
   * line is the way to open it again.
   */
  protected readonly smsQuestion = inject(SmsQuestion);
  /**
   * count() takes the undecided orders off own(), which is right only as long as each undecided
   * order is also among the own ones. Five own orders with two undecided leave three in the first
   * line.
   */
  protected readonly waiting = inject(WaitingOrders);
  /** Orders that wait for the user have a line of their own. */
  protected readonly count = computed(() => this.waiting.own().length - this.waiting.undecided().length);
  /**
   * The mode is not tested here. Both the template and text() have dealt with the offline user
   * before they ask, so a new caller has to do the same.
   */
  protected readonly canGoOn = computed(
    () => !this.hasNetwork() && this.modeChange.isOffered && this.modeChange.isForOrdering(),
  );
  /** Nothing goes out before the user says so. */
  protected readonly canSend = computed(
    () => !this.modeChange.isOnline() && this.hasNetwork() && this.count() > 0,
  );
  /**
   * canSend() already implies the offline mode, so it has to come before the plain offline text,
   * which would otherwise hide it. The empty text is left for a user who is online with a network;
   * the line then appears only for its count.
   */
  protected readonly text = computed(() => {
    if (this.canSend()) return 'offline.status.can-send';
    if (!this.modeChange.isOnline()) return 'offline.status.offline';
    if (this.canGoOn()) return 'offline.status.can-go-on';
    return this.hasNetwork() ? '' : 'offline.status.no-network';
  });
  /** What the user has to look at. */
  protected readonly request = computed(() => {
    // One alert has room for one text, and a refused order goes first: with one refused and two
    // undecided the user reads 'needs-you'. An empty text hides the alert.
    if (this.waiting.refused().length) return 'offline.status.needs-you';
    return this.waiting.undecided().length ? 'offline.status.asks-you' : '';
  });

  protected showOrders(): void {
    this.modalService.toggleModal(ModalId.waitingOrders, true);
  }
}
