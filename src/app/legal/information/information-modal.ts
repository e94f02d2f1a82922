/*
 * Shows one legal document, chosen by the type input, with a heading translated from the same
 * type. The type also picks the stream that delivers the document and the key under which the
 * service reports a failure. Content wins over the failure notice, whose button asks the service
 * to load again.
 */
import { Component, computed, inject, input } from '@angular/core';
import { toObservable, toSignal } from '@angular/core/rxjs-interop';
import { TranslatePipe } from '@ngx-translate/core';
import { switchMap } from 'rxjs';
import { FailedLoad } from '#app/ui/empty-state/failed-load';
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
  imports: [FailedLoad, TranslatePipe],
  template: `
    <header class="modal__head">
      <h2 class="modal__title">{{ 'shared.footer.' + type() | translate }}</h2>
    </header>
    @if (content(); as content) {
      <div class="modal__content" tabindex="0" [innerHTML]="content"></div>
    } @else if (hasFailed()) {
      <div class="modal__content">
        <kav-failed-load (tryAgain)="legalAgreementService.loadAgain()" />
      </div>
    }
  `,
})
export class InformationModal {
  protected readonly legalAgreementService = inject(LegalAgreementService);

  readonly type = input.required<InformationType>();

  /**
   * The type is built into the member name: 'RefundPolicy' reads currentRefundPolicy$. A new
   * InformationType therefore needs such a stream in the service. switchMap leaves the former
   * stream when the type changes.
   */
  private readonly document = toSignal(
    toObservable(this.type).pipe(switchMap((type) => this.legalAgreementService[`current${type}$`])),
  );
  /**
   * For 'RefundPolicy' the key is getRefundPolicy.
   */
  protected readonly hasFailed = computed(() => this.legalAgreementService.hasFailed(`get${this.type()}`));
  /**
   * Empty text is falsy, so the template then falls through to the failure check.
   */
  protected readonly content = computed(() => this.document()?.content ?? '');
}
