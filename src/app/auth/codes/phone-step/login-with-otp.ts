/*
 * Takes a phone number, checks it against the formats in the settings, and starts a PhoneFlow with
 * it through CodeSignIn. The validator and the submit share one way of reading the number, so what
 * the form accepts is what gets sent. Where to go after that is not decided here but by the flow.
 */
import { afterNextRender, Component, computed, ElementRef, inject } from '@angular/core';
import { FormControl, FormGroup, ReactiveFormsModule } from '@angular/forms';
import { Store } from '@ngrx/store';
import { TranslatePipe } from '@ngx-translate/core';
import { ConfigurationService } from '#app/core/config/configuration-service';
import { selectSettingsData } from '#app/core/settings/selectors';
import { AlertComponent } from '#app/ui/alert/alert';
import { ButtonComponent } from '#app/ui/button/button';
import { CheckboxComponent } from '#app/ui/checkbox/checkbox';
import { InputComponent } from '#app/ui/input/input';
import { readBehindPrefix, readPhoneFormats } from '#app/ui/phone-number/phone-number';
import { phoneNumberHints } from '#app/ui/phone-number/phone-number-hints';
import { RegistrationLinks } from '../../sign-in/registration-links';
import { CodeSignIn } from '../code-sign-in';
import { GenerationBlocked } from '../generation-blocked';
import { PhoneFlow } from '../phone-flow';

/** Asks for the phone number that stands for user name and password. */
@Component({
  selector: 'kav-login-with-otp',
  imports: [
    AlertComponent,
    ButtonComponent,
    CheckboxComponent,
    GenerationBlocked,
    InputComponent,
    ReactiveFormsModule,
    RegistrationLinks,
    TranslatePipe,
  ],
  templateUrl: './login-with-otp.html',
})
export class LoginWithOtp {
  private readonly settings = inject(Store).selectSignal(selectSettingsData);
  protected readonly codeSignIn = inject(CodeSignIn);

  protected readonly phonePrefix = inject(ConfigurationService).getPhonePrefix();
  /**
   * Computed, so that settings which arrive later still count.
   */
  private readonly formats = computed(() => readPhoneFormats(this.settings().phoneNumberFormats));
  protected readonly phoneNumberFormatErrors = phoneNumberHints(this.formats);

  /**
   * A form control validates its first value while it is built, so the prefix and the formats that
   * numberIn reads have to be declared above. A flow that is still set gives its number back to
   * the field, while loginWithOtp clears the flow and so leaves the field blank.
   */
  protected readonly form = new FormGroup({
    phoneNumber: new FormControl(this.codeSignIn.flow()?.phoneNumber() ?? '', {
      nonNullable: true,
      validators: ({ value }) => (this.numberIn(value as string) ? null : { phoneFormat: true }),
    }),
    keepMeLogin: new FormControl(true, { nonNullable: true }),
  });

  /**
   * True while a request is under way, so that a second click does not ask for another code.
   */
  private isBusy = false;

  constructor() {
    const element = inject<ElementRef<HTMLElement>>(ElementRef).nativeElement;
    // The field is not in the page before the first rendering.
    afterNextRender(() => element.querySelector('input')?.focus());
  }

  protected async getOtp(): Promise<void> {
    const { phoneNumber, keepMeLogin } = this.form.getRawValue();
    // Read again rather than taken from the field, as the flow needs the number in the form for
    // the server.
    const number = this.numberIn(phoneNumber);
    if (!number || this.isBusy) return;
    this.isBusy = true;
    await this.codeSignIn.begin(() => new PhoneFlow(number, keepMeLogin));
    this.isBusy = false;
  }

  /** As the server wants it, or null. */
  private numberIn(typed: string): string | null {
    return readBehindPrefix(this.phonePrefix, typed, this.formats());
  }
}
