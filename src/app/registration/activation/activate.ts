/*
 * Shows the state that Activation keeps: the password form while it is open, a button for a new
 * link beside a problem, and another try where the link could not be checked. On submit the
 * password comes from the NewPassword child and the consent from a control held here, and
 * activate() is called only with both. Once the token link is overtaken, a closed form takes the
 * place of everything else.
 */
import { Component, inject, viewChild } from '@angular/core';
import { FormControl } from '@angular/forms';
import { TranslatePipe, TranslateService } from '@ngx-translate/core';
import { TokenLink } from '#app/auth/index';
import { AnalyticService } from '#app/core/analytics/index';
import { AlertComponent } from '#app/ui/alert/alert';
import { ButtonComponent } from '#app/ui/button/button';
import { BackToSignIn } from '../back-to-sign-in';
import { ClosedForm } from '../closed-form';
import { NewPassword } from '../new-password/new-password';
import { AcceptTerms, demandTerms } from '../accept-terms';
import { Activation } from './activation';

/** A new user chooses the first password and accepts the terms. */
@Component({
  selector: 'app-activate',
  imports: [
    AcceptTerms,
    AlertComponent,
    BackToSignIn,
    ButtonComponent,
    ClosedForm,
    NewPassword,
    TranslatePipe,
  ],
  providers: [Activation],
  template: `
    @let problem = activation.problem();
    @if (tokenLink.isOvertaken()) {
      <kav-closed-form />
    } @else {
      <form class="login" novalidate (submit)="$event.preventDefault(); onSubmit()">
        <h1>{{ 'account.activate.activation-code' | translate }}</h1>
        <kav-alert />
        @if (activation.isOpen()) {
          <p>{{ 'account.reset-password.title' | translate }}</p>
          <kav-new-password #newPassword pageName="Account Activate" [userName]="activation.userName()" />
          <kav-accept-terms [accepted]="agreeWithTermsOfUse" />
          <kav-button
            modifier="rounded responsive common bigFont"
            pageName="Account Activate"
            [caption]="'account.reset-password.reset-button' | translate"
            [disabled]="!newPassword.password() || activation.isBusy()"
          />
        }
        @if (problem) {
          <kav-alert [message]="{ type: 'error', key: problem }" />
          <kav-button
            buttonType="button"
            modifier="rounded responsive common bigFont"
            pageName="Account Activate"
            [caption]="'account.new-activation.resend' | translate"
            [disabled]="activation.isBusy()"
            (kavClick)="activation.resendActivationEmail()"
          />
        }
        @if (activation.isUnchecked()) {
          <kav-button
            buttonType="button"
            modifier="rounded responsive common bigFont"
            pageName="Account Activate"
            [caption]="'ui.try-again' | translate"
            [disabled]="activation.isBusy()"
            (kavClick)="activation.checkLink()"
          />
        }
        <kav-back-to-sign-in />
      </form>
    }
  `,
})
export class Activate {
  private readonly analyticService = inject(AnalyticService);
  /**
   * Undefined while activation.isOpen() is false, because the child stands inside that block of
   * the template.
   */
  private readonly newPassword = viewChild(NewPassword);
  private readonly translateService = inject(TranslateService);
  /**
   * Provided by this component, so each page gets a new one. Creating it already starts the check
   * of a link.
   */
  protected readonly activation = inject(Activation);
  protected readonly tokenLink = inject(TokenLink);

  /**
   * Has no validator: onSubmit() looks at the value itself, and demandTerms() sets the error.
   */
  protected readonly agreeWithTermsOfUse = new FormControl(false, { nonNullable: true });

  protected async onSubmit(): Promise<void> {
    const { agreeWithTermsOfUse } = this;
    const passwords = this.newPassword();
    // The form element is there even while the link is unchecked or refused, and a submit has
    // nothing to work with then.
    if (!passwords) return;
    // Reported before the checks below, so attempts without a password or consent are counted too.
    this.analyticService.sendFormSubmitInfo(passwords.form, 'accountactivate');
    if (!passwords.password()) return;
    if (agreeWithTermsOfUse.value) return this.activation.activate(passwords.password());
    // Reached with a password but without consent. The returned text is not needed, as
    // kav-accept-terms shows the error from the control.
    demandTerms(agreeWithTermsOfUse, this.translateService);
  }
}
