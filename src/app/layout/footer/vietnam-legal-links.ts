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
  private readonly modalService = inject(ModalService);

  protected readonly types: readonly InformationType[] = [
    'OperationProcess',
    'ShipmentService',
    'PaymentService',
    'PrivacyPolicy',
    'PurchaseContract',
    'RefundPolicy',
    'MaintainPolicy',
    'LitigationProcess',
  ];
  protected readonly textOf = (type: InformationType): string => `shared.footer.${type}`;
  /** Proofs of the registration with the ministry; their content is an address. */
  protected readonly announcement = toSignal(inject(LegalAgreementService).currentAnnouncement$);
  protected readonly subscription = toSignal(inject(LegalAgreementService).currentSubscription$);

  protected read(type: InformationType): void {
    this.modalService.toggleModal(ModalId.informationModal, true, { type });
  }
}
