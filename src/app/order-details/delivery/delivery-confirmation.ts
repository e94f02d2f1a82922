/*
 * Collects two answers and a comment about a delivery and sends them together. The answers live in
 * signals of this component, while the comment is kept by the id of the order. Sending is open to
 * customers and sub-distributors who are online, have answered both questions and have no earlier
 * request about this order still unanswered. The order itself and its surroundings come from the
 * open dialog.
 */
import { Component, computed, inject, signal } from '@angular/core';
import { TranslatePipe } from '@ngx-translate/core';
import { OrderStatus } from '#app/api/orders/types';
import { UserType } from '#app/api/security/types';
import { AlertService } from '#app/core/messages/alert-service';
import { sayFailed } from '#app/core/messages/tell-failure';
import { ButtonComponent } from '#app/ui/button/button';
import { Icon } from '#app/ui/icon/icon';
import { RadioComponent } from '#app/ui/radio/radio';
import { OpenOrder } from '../dialog/open-order';
import { UnansweredOrders } from '../edit/unanswered-orders';
import { OrderAnswers } from '../order-answers';
import { keepReasons } from '../reasons/chosen-reasons';
import { OwnWords } from '../reasons/own-words';

/**
 * Words in place of booleans: 'false' is a truthy string, so a "no" counts as answered and only
 * null means that nothing was chosen. The checks in canSend and confirm rest on this.
 */
type Answer = 'true' | 'false';

/** Asks whether an order on its way has come in time and in full. */
@Component({
  selector: 'kav-delivery-confirmation',
  imports: [ButtonComponent, Icon, OwnWords, RadioComponent, TranslatePipe],
  templateUrl: './delivery-confirmation.html',
  styleUrl: './delivery-confirmation.css',
})
export class DeliveryConfirmation {
  private readonly alertService = inject(AlertService);
  private readonly answers = inject(OrderAnswers);
  private readonly open = inject(OpenOrder);
  private readonly isOnTime = signal<Answer | null>(null);
  private readonly isInFull = signal<Answer | null>(null);
  private readonly unanswered = inject(UnansweredOrders);

  /**
   * Holds the signals themselves, not their values, so an answer set through an entry reaches
   * canSend and confirm.
   */
  protected readonly questions = [
    { name: 'on-time', answer: this.isOnTime },
    { name: 'in-full', answer: this.isInFull },
  ];
  protected readonly possible: Answer[] = ['true', 'false'];
  /** Waits in its words alone: the answers are given again at two presses. */
  protected readonly comment = keepReasons(
    signal('delivery-comment.'),
    computed(() => this.open.order().id),
  );
  protected readonly isConfirmed = computed(() => this.open.shown().status === OrderStatus.ConfirmedDelivery);
  protected readonly canSend = computed(() => {
    const { isOnline, user } = this.open.surroundings();
    const mayConfirm = user?.userType === UserType.Customer || user?.userType === UserType.SubDistributor;
    return mayConfirm && isOnline && Boolean(this.isOnTime() && this.isInFull()) && !this.open.isUnanswered();
  });

  protected async confirm(): Promise<void> {
    const [isDeliveredOnTime, isDeliveredInFull] = [this.isOnTime(), this.isInFull()];
    // canSend is asked again at the press, since the connection may have gone. The checks for null
    // also narrow the types for the request.
    if (!isDeliveredOnTime || !isDeliveredInFull || !this.canSend()) return;
    const order = this.open.shown();
    const deliveryComments = this.comment().other;
    const answer = { deliveryComments, isDeliveredOnTime, isDeliveredInFull };
    const isTaken = await this.unanswered.send(order, this.answers.confirmDelivery(order, answer));
    // Only an outright false brings the message; any other result passes here in silence.
    if (isTaken === false) sayFailed(this.alertService, undefined, this.open.name());
  }
}
