import { Component, inject, input, linkedSignal } from '@angular/core';
import { Router } from '@angular/router';
import { ButtonComponent } from '#app/ui/button/button';
import { ModalComponent } from '#app/ui/modals/modal/modal';
import { SvgPathPipe } from '#app/ui/pipes/asset-paths';

/** Congratulates on points. Closed once, it stays so until its host opens it anew. */
@Component({
  selector: 'kav-rewards-points-modal',
  imports: [ButtonComponent, ModalComponent, SvgPathPipe],
  template: `
    @if (isOpen()) {
      <kav-modal id="rewards-points-modal" [showModal]="true" (toggleModal)="closeModal()">
        <div class="modal__content">
          <img alt="reward-icon" [src]="'congratulations-2.colored.svg' | svgPath" />
          <h2 class="modal__title">Congratulations!</h2>
          <p>You have gained <b>100 points</b> this month</p>
        </div>
        <footer class="modal__foot">
          <kav-button
            buttonType="button"
            caption="Redeem now"
            modifier="rounded common"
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

  protected readonly isOpen = linkedSignal(() => this.showModal());

  protected closeModal(): void {
    this.isOpen.set(false);
  }

  protected redeemNow(): void {
    this.closeModal();
    void this.router.navigateByUrl('/rewards/shop');
  }
}
