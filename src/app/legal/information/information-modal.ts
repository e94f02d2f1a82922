import { Component, computed, inject, input } from '@angular/core';
import { toObservable, toSignal } from '@angular/core/rxjs-interop';
import { TranslatePipe } from '@ngx-translate/core';
import { switchMap } from 'rxjs';
import { LegalAgreementService } from '../agreements/legal-agreement-service';

/** Documents that some countries must offer in the footer. */
export type InformationType =
  | 'LitigationProcess'
  | 'MaintainPolicy'
  | 'OperationProcess'
  | 'PaymentService'
  | 'PrivacyPolicy'
  | 'PurchaseContract'
  | 'RefundPolicy'
  | 'ShipmentService';

@Component({
  selector: 'kav-information-modal',
  imports: [TranslatePipe],
  template: `
    <header class="modal__head">
      <h2 class="modal__title">{{ 'shared.footer.' + type() | translate }}</h2>
    </header>
    <div class="modal__content" tabindex="0" [innerHTML]="content()"></div>
  `,
})
export class InformationModal {
  private readonly legalAgreementService = inject(LegalAgreementService);

  readonly type = input.required<InformationType>();

  private readonly document = toSignal(
    toObservable(this.type).pipe(switchMap((type) => this.legalAgreementService[`current${type}$`])),
  );
  protected readonly content = computed(() => this.document()?.content ?? '');
}
