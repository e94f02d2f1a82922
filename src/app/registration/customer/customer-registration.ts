import { Component, computed, inject, OnDestroy } from '@angular/core';
import { takeUntilDestroyed } from '@angular/core/rxjs-interop';
import { Router } from '@angular/router';
import { Store } from '@ngrx/store';
import { TranslatePipe } from '@ngx-translate/core';
import { StorageKey } from '#app/core/config/storage-key';
import { selectSettingsData } from '#app/core/settings/selectors';
import { LegalAgreementService } from '#app/legal/index';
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
  imports: [CompleteRegistration, RegistrationCodeStep, RegistrationForm, TranslatePipe],
  providers: [...registrationCodeLimits, CustomerFlow],
  templateUrl: './customer-registration.html',
})
export class CustomerRegistration implements OnDestroy {
  private readonly modalService = inject(ModalService);
  private readonly router = inject(Router);
  private readonly settings = inject(Store).selectSignal(selectSettingsData);
  protected readonly flow = inject(CustomerFlow);

  protected readonly isByEmail = computed(() =>
    Boolean(this.settings().enableSelfRegistrationAccountActivationByEmail),
  );

  constructor() {
    inject(LegalAgreementService)
      .currentDisclaimer$.pipe(takeUntilDestroyed())
      .subscribe((disclaimer) => disclaimer && void this.askToAccept(disclaimer.content));
  }

  /** A reload keeps the answer; the next visitor is asked again. */
  ngOnDestroy(): void {
    localStorage.removeItem(StorageKey.acceptDisclaimer);
  }

  private async askToAccept(content: string): Promise<void> {
    const isAskedFor = this.settings().enableDisclaimerDuringCustomerSelfRegistration;
    if (!isAskedFor || localStorage.getItem(StorageKey.acceptDisclaimer) === 'true') return;
    const answer = await this.modalService.ask(ModalId.disclaimer, { content });
    if (!answer?.isAccepted) return void this.router.navigateByUrl('/');
    localStorage.setItem(StorageKey.acceptDisclaimer, 'true');
  }
}
