/*
 * Asks for the tax number and the outlet number, and sends them with the request id from the link
 * to confirm a simplified registration. The link also supplies the address that the closing
 * message names. Both fields are judged after cleaning and cleaned again on submit, since the
 * controls keep the text as typed. A confirmed reply swaps the form for the closing message, any
 * other is explained in the alert strip above the fields.
 */
import { Component, inject, signal } from '@angular/core';
import { FormControl, FormGroup, Validators } from '@angular/forms';
import { RouterLink } from '@angular/router';
import { TranslatePipe } from '@ngx-translate/core';
import { TokenLink } from '#app/auth/index';
import { AnalyticService } from '#app/core/analytics/index';
import { injectCountryRules } from '#app/core/country/inject-country-rules';
import { cleanCode } from '#app/core/text/string-helpers';
import { AlertComponent } from '#app/ui/alert/alert';
import { BackButton } from '#app/ui/back-button/back-button';
import { ButtonComponent } from '#app/ui/button/button';
import { MarkedText } from '#app/ui/marked-text/marked-text';
import { FormValidationService } from '#app/ui/validators/form-validation-service';
import { judgeAs } from '#app/ui/validators/judge-as';
import { askedTwice } from '../asked-twice';
import { RegistrationField } from '../fields/registration-field';
import { FormRequest } from '../form-request';
import { compactTaxNumber } from '../outlet-fields';
import { OutletRegistrationService } from './outlet-registration-service';
import { isRegistered, RefusedOutlet } from './refused-outlet';

const texts = 'account.self-registration.';
/**
 * Taken off the class, both are called without it as their this.
 */
const { customRegExpPattern, tin } = FormValidationService;
/**
 * Matches an empty text as well, so a missing number is left to Validators.required.
 */
const digits = /^[0-9]*$/;

/**
 * The function given as clean must be the one that onSubmit applies to the same field. Otherwise a
 * number could be judged in one form and sent in another.
 */
const numberField = (clean: (typed: string) => string, ...rules: ReturnType<typeof tin>[]) =>
  new FormControl('', { nonNullable: true, validators: [judgeAs(clean, [Validators.required, ...rules])] });
/**
 * A country without a length gets no rules here, so its tax number only has to be filled in and
 * may contain letters. The template follows the same condition when it asks for the numeric
 * keyboard.
 */
const taxNumberRules = (length?: number) =>
  length
    ? [customRegExpPattern(digits, `${texts}validation.tin-digit`), tin([length], `${texts}validation.tin`)]
    : [];

/** Confirms an outlet that was registered with few words, for whoever has got the link. */
@Component({
  selector: 'kav-self-registration-confirm',
  imports: [
    AlertComponent,
    BackButton,
    ButtonComponent,
    MarkedText,
    RegistrationField,
    RouterLink,
    TranslatePipe,
  ],
  template: `
    @if (isConfirmed()) {
      <div class="login">
        <h1>{{ texts + 'confirm-title' | translate }}</h1>
        <img alt="" src="/assets/static/svg/congratulations.colored.svg" />
        <p role="status"><kav-marked-text [text]="texts + 'confirm-successfully'" [values]="{ email }" /></p>
        <a class="button button--rounded button--responsive button--common" routerLink="/account/sign-in">
          {{ 'account.new-activation.back-to-login' | translate }}
        </a>
      </div>
    } @else {
      <form class="login" novalidate (submit)="$event.preventDefault(); onSubmit()">
        <kav-back-button backLink="/" hideBreadcrumbs />
        <h1>{{ texts + 'confirm-title' | translate }}</h1>
        <kav-alert />
        <kav-registration-field
          name="tin"
          [caption]="texts + 'fields.Tin' | translate"
          [control]="confirmForm.controls.tin"
          [inputmode]="taxNumberLength ? 'numeric' : undefined"
        />
        <kav-registration-field
          inputmode="numeric"
          name="outletExternalId"
          [caption]="texts + 'fields.SemId' | translate"
          [control]="confirmForm.controls.outletExternalId"
        />
        <kav-button
          modifier="rounded responsive common bigFont"
          pageName="Self Registration Confirm"
          [caption]="texts + 'confirm-account' | translate"
          [disabled]="confirmForm.invalid || request.isBusy()"
        />
      </form>
    }
  `,
})
export class RegistrationConfirmation {
  /**
   * Must stay above confirmForm, whose initializer reads it to choose the rules.
   */
  protected readonly taxNumberLength = injectCountryRules().taxNumberLength;
  private readonly analyticService = inject(AnalyticService);
  private readonly outletRegistrationService = inject(OutletRegistrationService);
  /**
   * There may be no link to read from, hence the optional access wherever it is used.
   */
  private readonly link = inject(TokenLink).queryOf('/self-registration/confirmation');
  private readonly refusedOutlet = inject(RefusedOutlet);

  /**
   * A template sees only members of its class, so the constant is repeated as one.
   */
  protected readonly texts = texts;
  protected readonly request = new FormRequest();
  protected readonly isConfirmed = signal(false);
  /**
   * Falls back to an empty text when the link names no address.
   */
  protected readonly email = String(this.link?.['email'] ?? '');

  protected readonly confirmForm = new FormGroup({
    tin: numberField(compactTaxNumber, ...taxNumberRules(this.taxNumberLength)),
    outletExternalId: numberField(cleanCode, Validators.pattern(digits)),
  });

  /**
   * Analytics hears of the submit before the request goes out, whatever becomes of it.
   */
  protected async onSubmit(): Promise<void> {
    this.analyticService.sendFormSubmitInfo(this.confirmForm, 'selfregistrationconfirm');
    const { tin, outletExternalId } = this.confirmForm.getRawValue();
    // The cleaning is repeated here because getRawValue returns what was typed, for example with
    // the spaces that the validators looked past.
    const confirmation = this.outletRegistrationService.confirmSimplifiedRegistrationRequest({
      id: String(this.link?.['requestId']),
      tin: compactTaxNumber(tin),
      outletExternalId: cleanCode(outletExternalId),
    });
    const reply = await this.request.send(askedTwice(confirmation));
    // With no reply the form stays as it is and can be sent again.
    if (!reply) return;
    // An outlet that already exists counts as confirmed in any reply, not just in a second one as
    // in the full registration. Whoever opens the link again after a success therefore sees the
    // closing message and no error. The signal has to be set before the next line reads it.
    this.isConfirmed.set(reply.isSuccess || isRegistered(reply));
    if (!this.isConfirmed()) this.refusedOutlet.explain(reply);
  }
}
