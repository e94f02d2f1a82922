/*
 * Shows a confirmation with a picture, a text and, where there is a number to call, a second text
 * that names it. The number comes from the settings in the store, and the one button closes the
 * dialog.
 */
import { Component, computed, inject } from '@angular/core';
import { Store } from '@ngrx/store';
import { TranslatePipe } from '@ngx-translate/core';
import { FeaturesService } from '#app/core/features/features-service';
import { selectSupportPhone } from '#app/core/settings/selectors';
import { leftToRight } from '#app/core/text/string-helpers';
import { ButtonComponent } from '#app/ui/button/button';
import { ModalId } from '#app/ui/modals/modal-id';
import { ModalService } from '#app/ui/modals/modal-service';
import { SvgPathPipe } from '#app/ui/pipes/asset-paths';

@Component({
  selector: 'kav-rewards-confirm',
  imports: [ButtonComponent, SvgPathPipe, TranslatePipe],
  template: `
    <header class="modal__head">
      <h2 class="modal__title">{{ 'shared.modals.rewards.confirm.title' | translate }}</h2>
    </header>
    <div class="modal__content stack">
      <img alt="" [src]="'congratulations-2.colored.svg' | svgPath" />
      <p>{{ 'shared.modals.rewards.confirm.body' | translate }}</p>
      @if (phoneNumber(); as phoneNumber) {
        <p>{{ 'shared.modals.rewards.confirm.body1' | translate: { phoneNumber } }}</p>
      }
    </div>
    <footer class="modal__foot">
      <kav-button
        buttonType="button"
        modifier="rounded common"
        [caption]="'shared.modals.rewards.confirm.done' | translate"
        (kavClick)="close()"
      />
    </footer>
  `,
  styles: `
    img {
      inline-size: 10rem;
      margin-inline: auto;
    }
  `,
})
export class RewardsConfirm {
  private readonly modalService = inject(ModalService);
  /**
   * Read once when the dialog is created, unlike the number, which is followed as a signal.
   */
  private readonly isGotIt = inject(FeaturesService).GotItIntegration;
  private readonly supportPhone = inject(Store).selectSignal(selectSupportPhone);
  protected readonly phoneNumber = computed(() => {
    const phone = this.isGotIt ? '' : this.supportPhone();
    return phone && leftToRight(phone);
  });

  protected close(): void {
    this.modalService.toggleModal(ModalId.rewardConfirm, false);
  }
}
