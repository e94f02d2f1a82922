import { Component, computed, DestroyRef, inject, input, signal } from '@angular/core';
import { toSignal } from '@angular/core/rxjs-interop';
import { TranslatePipe } from '@ngx-translate/core';
import { map } from 'rxjs';
import type { Order } from '#app/api/orders/types';
import { Attendance } from '#app/core/inactivity/attendance';
import { AlertService } from '#app/core/messages/alert-service';
import { sayFailed } from '#app/core/messages/tell-failure';
import { injectOrderName } from '#app/order-history/index';
import { CheckboxComponent } from '#app/ui/checkbox/checkbox';
import { Icon } from '#app/ui/icon/icon';
import { MarkedText } from '#app/ui/marked-text/marked-text';
import { type ModalAction, ModalFoot } from '#app/ui/modals/foot/modal-foot';
import type { ClosingContent } from '#app/ui/modals/modal-definition';
import { ModalId } from '#app/ui/modals/modal-id';
import { ModalService } from '#app/ui/modals/modal-service';
import { RadioComponent } from '#app/ui/radio/radio';
import { UnansweredOrders } from '../edit/unanswered-orders';
import { OrderAnswers } from '../order-answers';

/** The two lowest ratings say why. */
const lastLow = 2;

/** Asks how an order went. Whoever closes it unanswered is not asked again. */
@Component({
  selector: 'kav-order-rating-modal',
  imports: [CheckboxComponent, Icon, MarkedText, ModalFoot, RadioComponent, TranslatePipe],
  templateUrl: './order-rating-modal.html',
  styleUrl: './order-rating-modal.css',
})
export class OrderRatingModal implements ClosingContent {
  private readonly alertService = inject(AlertService);
  private readonly answers = inject(OrderAnswers);
  private readonly attendance = inject(Attendance);
  private readonly destroyRef = inject(DestroyRef);
  private readonly modalService = inject(ModalService);
  private readonly nameOf = injectOrderName();
  private readonly unanswered = inject(UnansweredOrders);

  readonly order = input.required<Order>();

  protected readonly levels = ['terrible', 'bad', 'so-so', 'good', 'awesome'];
  protected readonly reasons = toSignal(
    this.answers.getLowRatingReasons().pipe(map((reasons) => reasons.map(({ reason }) => reason))),
    { initialValue: [] },
  );
  protected readonly rating = signal(0);
  protected readonly given = signal<readonly string[]>([]);
  protected readonly isLow = computed(() => this.rating() > 0 && this.rating() <= lastLow);
  protected readonly lacksReason = computed(
    () => this.isLow() && !this.given().length && this.reasons().length > 0,
  );
  protected readonly actions = computed((): ModalAction[] => [
    {
      caption: 'shared.modals.order-rating.buttons.submit',
      look: 'main',
      isBarred: !this.rating() || this.unanswered.has(this.order()),
      run: () => void this.submit(),
    },
  ]);

  protected choose(rating: number): void {
    this.rating.set(rating);
    if (!this.isLow()) this.given.set([]);
  }

  /** In the order of the list, in whichever they were ticked. */
  protected tick(text: string, isTicked: boolean): void {
    this.given.update((given) =>
      this.reasons().filter((reason) => (reason === text ? isTicked : given.includes(reason))),
    );
  }

  protected async submit(): Promise<void> {
    const order = this.order();
    const rating = this.answers.rate(order, this.rating(), this.given());
    const isKept = await this.unanswered.send(order, rating);
    if (isKept === false) sayFailed(this.alertService, undefined, this.nameOf(order));
    // Whoever has gone on with something else meanwhile stays there.
    if (!isKept || this.destroyRef.destroyed) return;
    this.modalService.toggleModal(ModalId.orderRating, false);
    this.modalService.toggleModal(ModalId.ratingConfirmation, true);
  }

  closeRequested(): void {
    this.modalService.toggleModal(ModalId.orderRating, false);
    // The answer under way counts.
    if (this.unanswered.has(this.order())) return;
    // When it is not kept, the question comes back with the next look at the order. Nobody waits for that.
    this.attendance.unasked(this.answers.rate(this.order(), 0, [])).subscribe({ error: () => undefined });
  }
}
