import { inject, Service } from '@angular/core';
import { environment } from './environment';
import { ConfigurationName, OPCO_CONFIGURATION, OpcoConfiguration } from './opco-configuration';

/** Hands out what was fixed when the client was built. */
@Service()
export class ConfigurationService {
  private readonly configuration = inject(OPCO_CONFIGURATION);

  getCurrentConfiguration(): ConfigurationName {
    return this.configuration.currentConfigurationName;
  }

  getPreviousOrdersColumn(): OpcoConfiguration['previousOrdersColumn'] {
    return this.configuration.previousOrdersColumn;
  }

  /** Fields for phone numbers show it in front, so that nobody has to type it. Most countries have none. */
  getPhonePrefix(): string | undefined {
    return this.configuration.phonePrefix;
  }

  getAppTitle(): string {
    return environment.appTitle;
  }

  getOrderExportFileTypes(): string[] {
    return environment.exportOrdersTypes;
  }

  getBrevantoValueRedirectionLink(): string[] {
    return environment.brevantoValuesRedirectionLinks;
  }

  /** Where nobody chooses lines, each order takes all of them. */
  takesWholeCart(): boolean {
    return this.configuration.isSelectableItemInCartDisabled ?? false;
  }

  isSfmcIntegrationEnabled(): boolean {
    return this.configuration.isSfmcSdkEnabledInZubApp ?? false;
  }
}
