import { Component, inject } from '@angular/core';
import { toSignal } from '@angular/core/rxjs-interop';
import { TranslatePipe } from '@ngx-translate/core';
import { InformationType, LegalAgreementService } from '#app/legal/index';
import { ModalId } from '#app/ui/modals/modal-id';
import { ModalService } from '#app/ui/modals/modal-service';

/** What the law of Vietnam asks a shop to show on every page. */
@Component({
  selector: 'kav-vietnam-legal-links',
  imports: [TranslatePipe],
  templateUrl: './vietnam-legal-links.html',
})
export class VietnamLegalLinks {
  private readonly legalAgreementService = inject(LegalAgreementService);
  private readonly modalService = inject(ModalService);

  /** The privacy policy is there already: every signed-in user must accept it. */
  private readonly loads: Record<InformationType, () => void> = {
    OperationProcess: this.legalAgreementService.getOperationProcess,
    ShipmentService: this.legalAgreementService.getShipmentService,
    PaymentService: this.legalAgreementService.getPaymentService,
    PrivacyPolicy: () => undefined,
    PurchaseContract: this.legalAgreementService.getPurchaseContract,
    RefundPolicy: this.legalAgreementService.getRefundPolicy,
    MaintainPolicy: this.legalAgreementService.getMaintainPolicy,
    LitigationProcess: this.legalAgreementService.getLitigationProcess,
  };
  protected readonly types = Object.keys(this.loads) as InformationType[];
  /** Proofs of the registration with the ministry; their content is an address. */
  protected readonly announcement = toSignal(this.legalAgreementService.currentAnnouncement$);
  protected readonly subscription = toSignal(this.legalAgreementService.currentSubscription$);

  constructor() {
    this.legalAgreementService.getAnnouncement();
    this.legalAgreementService.getSubscription();
  }

  protected read(type: InformationType): void {
    this.loads[type]();
    this.modalService.toggleModal(ModalId.informationModal, true, { type });
  }
}
