import { inject, Service } from '@angular/core';
import { ConfigurationService } from '#app/core/config/configuration-service';
import { injectCodeTexts } from '#app/core/language/texts';

interface StatusOption {
  name: string;
  value: string;
}

/** A technical status that says nothing to customers; only one country shows it. */
const hiddenCode = 'transaction-ok.distributor.default';
const hiddenText = 'Transaction is OK';

/** The choices of a filter by status. Ask when the page's texts are there. */
@Service()
export class OrderStatusesTranslateService {
  private readonly configurationService = inject(ConfigurationService);
  private readonly textOf = injectCodeTexts();

  translateStatuses(codes: readonly string[]): StatusOption[] {
    const showsAll = this.configurationService.getCurrentConfiguration() === 'HU';
    return codes
      .map((value) => ({
        name: this.nameOf(value),
        value,
      }))
      .filter(({ name, value }) => name && (showsAll || (value !== hiddenCode && name !== hiddenText)));
  }

  /** A code without a text has words in itself. */
  nameOf(code: string): string {
    return this.textOf(`shared.order-status.${code}`, (code.split('.')[0] ?? '').replaceAll('-', ' '));
  }
}
