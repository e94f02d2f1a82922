/*
 * Holds the page around the registration and asks for consent to the disclaimer where the settings
 * want it. canBegin then stays false until the disclaimer has arrived; an effect opens the modal,
 * and a refusal leads to the start page. The acceptance is noted in sessionStorage, which
 * askToAccept reads first and ngOnDestroy clears.
 */
import { Component, computed, effect, inject, OnDestroy, untracked } from '@angular/core';
import { toSignal } from '@angular/core/rxjs-interop';
import { Router } from '@angular/router';
import { Store } from '@ngrx/store';
import { TranslatePipe } from '@ngx-translate/core';
import { StorageKey } from '#app/core/config/storage-key';
import { selectSettingsData } from '#app/core/settings/selectors';
import { leftToRight } from '#app/core/text/string-helpers';
import { LegalAgreementService } from '#app/legal/index';
import { BackButton } from '#app/ui/back-button/back-button';
import { FailedLoad } from '#app/ui/empty-state/failed-load';
import { MarkedText } from '#app/ui/marked-text/marked-text';
import { ModalId } from '#app/ui/modals/modal-id';
import { ModalService } from '#app/ui/modals/modal-service';
import { registrationCodeLimits } from '../codes/registration-code';
import { RegistrationCodeStep } from '../codes/registration-code-step';
import { CompleteRegistration } from './complete-registration';
import { CustomerFlow } from './customer-flow';
import { RegistrationForm } from './registration-form';

/** Creates an account for an outlet that the server knows. */
@Component({
  selector: 'kav-theme-nx-customer-self-registration',
  imports: [
    BackButton,
    CompleteRegistration,
    FailedLoad,
    MarkedText,
    RegistrationCodeStep,
    RegistrationForm,
    TranslatePipe,
  ],
  providers: [...registrationCodeLimits, CustomerFlow],
  templateUrl: './customer-registration.html',
})
export class CustomerRegistration implements OnDestroy {
  protected readonly legalAgreementService = inject(LegalAgreementService);
  private readonly modalService = inject(ModalService);
  private readonly router = inject(Router);
  private readonly settings = inject(Store).selectSignal(selectSettingsData);
  /**
   * Provided by this component, so the flow lives as long as the page, and RegistrationForm inside
   * it injects the same instance.
   */
  protected readonly flow = inject(CustomerFlow);
  protected readonly leftToRight = leftToRight;

  protected readonly isByEmail = computed(() =>
    Boolean(this.settings().enableSelfRegistrationAccountActivationByEmail),
  );

  /**
   * Undefined until the service has emitted. A null afterwards counts as known and empty: canBegin
   * turns true and no question is asked.
   */
  private readonly disclaimer = toSignal(this.legalAgreementService.currentDisclaimer$);
  private readonly isAskedFor = computed(() =>
    Boolean(this.settings().enableDisclaimerDuringCustomerSelfRegistration),
  );
  /** Nobody registers before it is known what there is to accept. */
  protected readonly canBegin = computed(() => !this.isAskedFor() || this.disclaimer() !== undefined);

  constructor() {
    effect(() => {
      const disclaimer = this.disclaimer();
      // untracked keeps signals that are read while the modal opens from becoming dependencies of
      // the effect, which could then ask the question again.
      if (disclaimer && this.isAskedFor()) untracked(() => void this.askToAccept(disclaimer.content));
    });
  }

  /** A reload keeps the answer; the next visitor is asked again. */
  ngOnDestroy(): void {
    sessionStorage.removeItem(StorageKey.acceptDisclaimer);
  }

  private async askToAccept(content: string): Promise<void> {
    if (sessionStorage.getItem(StorageKey.acceptDisclaimer) === 'true') return;
    const answer = await this.modalService.ask(ModalId.disclaimer, { content });
    // A modal closed without an answer counts as a refusal. Nothing is stored then, so the
    // question returns on the next visit.
    if (!answer?.isAccepted) return void this.router.navigateByUrl('/');
    sessionStorage.setItem(StorageKey.acceptDisclaimer, 'true');
  }
}
