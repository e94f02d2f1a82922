/*
 * Tells the user that no code can be sent and how to reach the support, with a way back to the
 * sign-in unless it stands within the profile. The message key and the values put into it are
 * computed from the same support signal, so they change together.
 */
import { booleanAttribute, Component, computed, input } from '@angular/core';
import { TranslatePipe } from '@ngx-translate/core';
import { injectCountryRules } from '#app/core/country/inject-country-rules';
import { MarkedText } from '#app/ui/marked-text/marked-text';
import { BackToSignIn } from '../back-to-sign-in';
import { supportContacts } from '../support-contacts';

/** The account has no contact that a code could go to. Only the support can change that. */
@Component({
  selector: 'missing-contact',
  imports: [BackToSignIn, MarkedText, TranslatePipe],
  template: `
    <div class="login stack">
      <h1>{{ 'account.forgot-password.missing-contact-title' | translate }}</h1>
      <p><kav-marked-text [text]="message()" [values]="contacts()" /></p>
      @if (!errorMessageMissingContact()) {
        <kav-back-to-sign-in />
      }
    </div>
  `,
})
export class MissingContact {
  private readonly hidesSupportNumber = injectCountryRules().hidesSupportNumber;
  private readonly support = supportContacts();

  /** Within the profile, where nobody signs in. */
  readonly errorMessageMissingContact = input(false, { transform: booleanAttribute });

  /**
   * The number is given under contactNumber as well, beside the phoneNumber that the spread
   * brings.
   */
  protected readonly contacts = computed(() => ({
    ...this.support(),
    contactNumber: this.support().phoneNumber,
  }));
  protected readonly message = computed(() => {
    // A number in a country that does not hide it gives the key ending in '-number'; an empty or
    // hidden one gives the plain key.
    const hasNumber = !this.hidesSupportNumber && Boolean(this.support().phoneNumber);
    return `account.forgot-password.missing-contact-message${hasNumber ? '-number' : ''}`;
  });
}
