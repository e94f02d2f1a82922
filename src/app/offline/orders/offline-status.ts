import { Component, computed, inject } from '@angular/core';
import { TranslatePipe } from '@ngx-translate/core';
import { SmsOrder, WaitingOrders } from '#app/cart/index';
import { Icon } from '#app/ui/icon/icon';
import { ModalId } from '#app/ui/modals/modal-id';
import { ModalService } from '#app/ui/modals/modal-service';
import { ModeSwitch } from '../mode-switch';
import { SmsQuestion } from './sms-question';

/** Under the header of every page: that the user works offline, and what waits to be sent or for him. */
@Component({
  selector: 'kav-offline-status',
  imports: [Icon, TranslatePipe],
  template: `
    @if (!modeSwitch.isOnline() || waiting.own().length) {
      <div class="status" role="status">
        <kav-icon [name]="modeSwitch.isOnline() ? 'info' : 'careful'" />
        <span class="status__text">
          @if (!modeSwitch.isOnline()) {
            {{ 'offline.status.offline' | translate }}
          }
          @if (waiting.own().length; as count) {
            {{ 'offline.status.waiting' | translate: { count } }}
          }
        </span>
        @if (!modeSwitch.isOnline()) {
          <button class="status__action" type="button" (click)="modeSwitch.goOnline()">
            {{ 'shared.modals.unavailable-in-offline-modal.go-online' | translate }}
          </button>
        }
      </div>
    }
    @if (needsUser()) {
      <div class="status status--wrong" role="alert">
        <kav-icon name="error" />
        <span class="status__text">{{ 'offline.status.needs-you' | translate }}</span>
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

  protected readonly modeSwitch = inject(ModeSwitch);
  protected readonly smsOrder = inject(SmsOrder);
  protected readonly smsQuestion = inject(SmsQuestion);
  protected readonly waiting = inject(WaitingOrders);
  protected readonly needsUser = computed(
    () => this.waiting.refused().length + this.waiting.withoutDay().length > 0,
  );

  protected showOrders(): void {
    this.modalService.toggleModal(ModalId.waitingOrders, true);
  }
}
