/*
 * Shows the outcome of an order from one input that takes either of two shapes: a list of error
 * texts shown as they are, or a translation key with the points to fill in. In the second case it
 * can offer a link to the history. The button and the link both close the dialog.
 */
import { Component, inject, input } from '@angular/core';
import { RouterLink } from '@angular/router';
import { TranslatePipe } from '@ngx-translate/core';
import { ButtonComponent } from '#app/ui/button/button';
import { ModalId } from '#app/ui/modals/modal-id';
import { ModalService } from '#app/ui/modals/modal-service';
import type { RedemptionResult } from './redemption-dialogs';

/** Why points were not spent, or may have been. */
@Component({
  selector: 'kav-rewards-order-result',
  imports: [ButtonComponent, RouterLink, TranslatePipe],
  template: `
    @let content = resultContent();
    <header class="modal__head">
      <h2 class="modal__title">{{ 'shared.modals.rewards.result.title' | translate }}</h2>
    </header>
    <div class="modal__content">
      @if ('errors' in content) {
        @for (error of content.errors; track $index) {
          <p>{{ error }}</p>
        }
      } @else {
        <p>{{ content.key | translate: { points: content.points } }}</p>
        @if (content.leadsToHistory) {
          <a class="link" routerLink="/rewards/history" (click)="close()">{{
            'shared.modals.rewards.result.history' | translate
          }}</a>
        }
      }
    </div>
    <footer class="modal__foot">
      <kav-button
        buttonType="button"
        modifier="rounded common"
        [caption]="'shared.modals.rewards.result.ok' | translate"
        (kavClick)="close()"
      />
    </footer>
  `,
})
export class RewardsOrderResult {
  private readonly modalService = inject(ModalService);

  /**
   * The template tells the shapes apart by whether `errors` is present, so a result with that
   * property shows no key, even if the list is empty. The errors are tracked by index, which also
   * works when the same text occurs twice.
   */
  readonly resultContent = input.required<RedemptionResult>();

  /**
   * Also called by the link to the history, so that the dialog does not depend on the navigation
   * to go away.
   */
  protected close(): void {
    this.modalService.toggleModal(ModalId.rewardOrderResult, false);
  }
}
