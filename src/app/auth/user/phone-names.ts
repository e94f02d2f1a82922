import { inject, Service } from '@angular/core';
import { Store } from '@ngrx/store';
import { injectCountryRules } from '#app/core/country/inject-country-rules';
import { selectSettingsData } from '#app/core/settings/selectors';
import { readPhoneFormats, readPhoneNumber } from '#app/ui/phone-number/phone-number';

/** In some countries customers register with their phone number, which is their user name from then on. */
@Service()
export class PhoneNames {
  private readonly codeLeftOut = injectCountryRules().codeLeftOutOfUserNames;
  private readonly settings = inject(Store).selectSignal(selectSettingsData);

  /** Where the country's code is left out, they are as people dial them at home. */
  nameOf(number: string): string {
    return this.codeLeftOut ? number.replace(new RegExp(`^\\+?${this.codeLeftOut}`), '0') : number;
  }

  /** For a name that nobody has: the one that is meant if it is a phone number, which people write in many ways. */
  meantBy(userName: string): string | null {
    const { enablePhoneNumberSelfRegistrationAsReferralCode: isPhoneName, phoneNumberFormats } =
      this.settings();
    const number =
      isPhoneName && phoneNumberFormats.length
        ? readPhoneNumber(userName, readPhoneFormats(phoneNumberFormats))
        : null;
    const name = number && this.nameOf(number);
    return name === userName ? null : name;
  }
}
