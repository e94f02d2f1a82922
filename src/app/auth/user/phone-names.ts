import { inject, Service } from '@angular/core';
import { injectCountryRules } from '#app/core/country/inject-country-rules';
import { selectSettingsData } from '#app/core/settings/selectors';
import { StoreService } from '#app/core/store/store-service';
import { readPhoneFormats, readPhoneNumber } from '#app/ui/phone-number/phone-number';

/** In some countries customers register with their phone number, which is their user name from then on. */
@Service()
export class PhoneNames {
  private readonly codeLeftOut = injectCountryRules().codeLeftOutOfUserNames;
  private readonly storeService = inject(StoreService);

  /** Where the country's code is left out, they are as people dial them at home. */
  nameOf(number: string): string {
    return this.codeLeftOut ? number.replace(new RegExp(`^\\+?${this.codeLeftOut}`), '0') : number;
  }

  /** For a name that nobody has: the one that is meant if it is a phone number, which people write in many ways. */
  meantBy(userName: string): string | null {
    const { enablePhoneNumberSelfRegistrationAsReferralCode: isPhoneName, phoneNumberFormats } =
      this.storeService.getSelector(selectSettingsData);
    const number =
      isPhoneName && phoneNumberFormats.length
        ? readPhoneNumber(userName, readPhoneFormats(phoneNumberFormats))
        : null;
    const name = number && this.nameOf(number);
    return name === userName ? null : name;
  }
}
