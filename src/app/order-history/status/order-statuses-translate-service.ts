import { Service } from '@angular/core';
import { injectCountryRules } from '#app/core/country/inject-country-rules';
import { injectCodeTexts } from '#app/core/language/texts';

interface StatusOption {
  name: string;
  value: string;
}

const texts = 'shared.order-status.';

/** A technical status that says nothing to customers. */
const hiddenCode = 'transaction-ok.distributor.default';
const hiddenText = 'Transaction is OK';

/** The choices of a filter by status. Ask when the page's texts are there. */
@Service()
export class OrderStatusesTranslateService {
  private readonly showsAll = injectCountryRules().showsTechnicalStatuses;
  private readonly textOf = injectCodeTexts();

  translateStatuses(codes: readonly string[]): StatusOption[] {
    return codes
      .map((value) => ({
        name: this.nameOf(value),
        value,
      }))
      .filter(({ name, value }) => name && (this.showsAll || (value !== hiddenCode && name !== hiddenText)));
  }

  /** A way to a status that has no text here is called as the status usually is. Other codes have words in themselves. */
  nameOf(code: string): string {
    const [status = ''] = code.split('.');
    const usual = this.textOf(`${texts}${status}.distributor.default`, status.replaceAll('-', ' '));
    return this.textOf(texts + code, usual);
  }
}
