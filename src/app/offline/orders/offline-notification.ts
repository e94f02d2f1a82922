/*
 * Offers up to three ways on for an order that cannot go out now: wait or go online, send it as a
 * text message, or keep it for later. The request, the obstacle and the feature flags decide which
 * buttons and which text appear, while the network decides which button stands out. Every button
 * closes the dialog; keeping goes through OfflineOrders, and writing starts SmsOrder and ends in
 * SmsQuestion.
 */
import { Component, computed, DOCUMENT, inject, input } from '@angular/core';
import { TranslatePipe } from '@ngx-translate/core';
import type { CreateOrderRequest } from '#app/api/carts/types';
import { OfflineOrders, SmsOrder } from '#app/cart/index';
import { FeaturesService } from '#app/core/features/features-service';
import { injectTexts } from '#app/core/language/texts';
import { AlertService } from '#app/core/messages/alert-service';
import { ButtonComponent } from '#app/ui/button/button';
import { ModalId } from '#app/ui/modals/modal-id';
import { ModalService } from '#app/ui/modals/modal-service';
import { ConnectionService } from '../connection-service';
import { ModeChange } from '../mode-change';
import { OfflineOrderMessageBuilder } from './order-message';
import { SmsQuestion } from './sms-question';

/** What can become of an order without the network: wait, go out later, or go at once as a text message. */
@Component({
  selector: 'kav-offline-notification-modal',
  imports: [ButtonComponent, TranslatePipe],
  template: `
    <header class="modal__head">
      <h2 class="modal__title">{{ 'shared.modals.offline-notification.title' | translate }}</h2>
    </header>
    <p class="modal__content">{{ text() | translate }}</p>
    <footer class="modal__foot">
      <kav-button
        buttonType="button"
        pageName="Offline Orders"
        [modifier]="hasNetwork() ? 'rounded common responsive' : 'rounded bordered responsive'"
        [caption]="
          (hasNetwork()
            ? 'shared.modals.unavailable-in-offline-modal.go-online'
            : 'shared.modals.offline-notification.buttons.wait'
          ) | translate
        "
        (kavClick)="waitOrGoOnline()"
      />
      @if (smsLink()) {
        <kav-button
          buttonType="button"
          modifier="rounded bordered responsive"
          pageName="Offline Orders"
          [caption]="'shared.modals.offline-notification.buttons.sms' | translate"
          (kavClick)="writeMessage()"
        />
      }
      @if (canKeep()) {
        <kav-button
          buttonType="button"
          pageName="Offline Orders"
          [modifier]="hasNetwork() ? 'rounded bordered responsive' : 'rounded common responsive'"
          [caption]="'shared.modals.offline-notification.buttons.order-offline' | translate"
          (kavClick)="keepOrder()"
        />
      }
    </footer>
  `,
})
export class OfflineNotification {
  private readonly alertService = inject(AlertService);
  private readonly document = inject(DOCUMENT);
  private readonly features = inject(FeaturesService);
  private readonly messageBuilder = inject(OfflineOrderMessageBuilder);
  private readonly modalService = inject(ModalService);
  private readonly modeChange = inject(ModeChange);
  private readonly offlineOrders = inject(OfflineOrders);
  private readonly smsOrder = inject(SmsOrder);
  private readonly smsQuestion = inject(SmsQuestion);
  private readonly textOf = injectTexts();

  /** What goes with the cart; null when it has to be paid on a page of the payment provider. */
  readonly request = input.required<CreateOrderRequest | null>();

  /**
   * The obstacle and canWrite are plain values read once when the dialog is created. The computed
   * signals below follow the request and the network, but not a later change in these two.
   */
  private readonly obstacle = this.offlineOrders.findObstacle();
  private readonly canWrite = this.messageBuilder.canBuildOfflineOrderMessage();

  protected readonly hasNetwork = inject(ConnectionService).hasNetwork;
  /**
   * An order can be kept only with the feature on, no obstacle and a request; a null request has
   * to be paid online.
   */
  protected readonly canKeep = computed(
    () => this.features.EnableOfflineOrder && !this.obstacle && this.request() !== null,
  );
  /**
   * The empty string doubles as "no button": the template tests the link itself. The builder can
   * return it too, for example when the distributor has no number for messages.
   */
  protected readonly smsLink = computed(() =>
    this.features.CreateOfflineOrder && this.canWrite && !this.obstacle && this.request()
      ? this.messageBuilder.buildOfflineOrderMessage()
      : '',
  );
  /**
   * The first case that applies wins, and the reasons that block the order come before the
   * network. With a request, no obstacle and a day chosen, a network gives 'offline.order-online'.
   * Without one, the usual text appears if the order can be kept or written, and
   * 'checkout.refused.offline' if neither is possible.
   */
  protected readonly text = computed(() => {
    if (this.obstacle) return `offline.obstacle.${this.obstacle}`;
    if (!this.request()) return 'offline.obstacle.paid-online';
    if (this.features.CreateOfflineOrder && !this.canWrite) {
      return 'shared.modals.offline-notification.prefered-date-error';
    }
    if (this.hasNetwork()) return 'offline.order-online';
    return this.canKeep() || this.smsLink()
      ? 'shared.modals.offline-notification.text'
      : 'checkout.refused.offline';
  });

  protected close(): void {
    this.modalService.toggleModal(ModalId.offlineNotification, false);
  }

  /** Nobody has to wait for a network that is there again. The order is placed by another press. */
  protected waitOrGoOnline(): void {
    this.close();
    // The order of these tests matters, because goOnline() switches the mode as it is evaluated.
    // Without a network the press just means waiting. With an obstacle the user still goes online,
    // but is not told that the basket was not ordered.
    if (!this.hasNetwork() || !this.modeChange.goOnline() || this.obstacle) return;
    // Under a name of its own, or the next message would take its place.
    this.alertService.say('error', 'offline.not-ordered', { about: this.textOf('offline.your-basket') });
  }

  protected keepOrder(): void {
    const request = this.request();
    // There are three outcomes: true means kept, false or a null request means not kept, and an
    // exception lands in the catch. Each has its own message.
    try {
      const isKept = request !== null && this.offlineOrders.keepOrder(request);
      if (isKept) {
        this.alertService.say('success', 'offline.kept');
        // The way online, which this names, stands at the top of the page.
        this.document.defaultView?.scrollTo(0, 0);
      } else this.alertService.say('error', 'offline.not-kept');
    } catch {
      // The browser is full, and the order still stands in the cart.
      this.alertService.say('error', 'shared.errors.request-failed');
    }
    // Reached after all three outcomes, so the dialog does not stay open over the message.
    this.close();
  }

  protected writeMessage(): void {
    // The link is computed from the cart, so it is taken before begin() and close() run.
    const link = this.smsLink();
    this.smsOrder.begin();
    this.close();
    this.document.defaultView?.location.assign(link);
    // Asked only after this dialog has closed and the link has been handed to the browser. The
    // result is not awaited; a question closed without an answer can be opened again from the
    // status line.
    void this.smsQuestion.ask();
  }
}
