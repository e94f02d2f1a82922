/*
 * Draws the congratulation for as long as a local flag is up. The flag follows the host's input
 * but can be lowered here too, by the modal's own toggle or by the button, which then leads on to
 * the shop. The host is not told of either, as there is no output.
 */
import { Component, inject, input, linkedSignal } from '@angular/core';
import { Router } from '@angular/router';
import { ButtonComponent } from '#app/ui/button/button';
import { MarkedText } from '#app/ui/marked-text/marked-text';
import { ModalComponent } from '#app/ui/modals/modal/modal';
import { SvgPathPipe } from '#app/ui/pipes/asset-paths';
import { TranslatePipe } from '@ngx-translate/core';

/** Congratulates on points. Closed once, it stays so until its host opens it anew. */
@Component({
  selector: 'kav-rewards-points-modal',
  imports: [ButtonComponent, MarkedText, ModalComponent, SvgPathPipe, TranslatePipe],
  template: `
    @if (isOpen()) {
      <kav-modal id="rewards-points-modal" [showModal]="true" (toggleModal)="closeModal()">
        <div class="modal__content">
          <img alt="" [src]="'congratulations-2.colored.svg' | svgPath" />
          <h2 class="modal__title">{{ 'rewards.gained.title' | translate }}</h2>
          <p><kav-marked-text text="rewards.gained.text" /></p>
        </div>
        <footer class="modal__foot">
          <kav-button
            buttonType="button"
            modifier="rounded common"
            [caption]="'rewards.gained.redeem' | translate"
            (kavClick)="redeemNow()"
          />
        </footer>
      </kav-modal>
    }
  `,
  styles: `
    img {
      display: block;
      inline-size: 10rem;
      margin: 0 auto var(--space-4);
    }
  `,
})
export class RewardsPointsModal {
  private readonly router = inject(Router);

  readonly showModal = input.required<boolean>();

  /**
   * A linkedSignal can be written, yet takes the host's value again when that changes. After a
   * close the input may still be true, so it has to go to false and back to true before the modal
   * opens again.
   */
  protected readonly isOpen = linkedSignal(() => this.showModal());

  protected closeModal(): void {
    this.isOpen.set(false);
  }

  protected redeemNow(): void {
    this.closeModal();
    void this.router.navigateByUrl('/rewards/shop');
  }
}
