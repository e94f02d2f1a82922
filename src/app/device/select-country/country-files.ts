import { inject, Service } from '@angular/core';
import { Deployment } from '#app/core/config/deployment';

export interface SelectCountryEntry {
  name: string;
  /** Others are for testers only. */
  isProduction: boolean;
  /** The country's site exists. */
  isAvailable: boolean;
  url: string;
  imageUrl: string;
}

/** The texts of the page by language code, such as "cs". */
export type MobileLocalization = Partial<Record<string, Partial<Record<string, string>>>>;

const usualFolder = '/app-countries/';

/** What a public folder tells the phone app before it knows a country, and with it a server. */
@Service()
export class CountryFiles {
  private readonly deployment = inject(Deployment);

  readCountries(): Promise<SelectCountryEntry[]> {
    return this.read('countries.json');
  }

  readTexts(): Promise<MobileLocalization> {
    return this.read('mobile.localization.json');
  }

  /** Typed like a country's name, it lists those to come. */
  async readTestCode(): Promise<string | undefined> {
    return (await this.deployment.read()).countryTestCode;
  }

  private async read<File>(name: string): Promise<File> {
    const { countryFolder = usualFolder } = await this.deployment.read();
    const reply = await fetch(countryFolder.replace(/\/?$/, `/${name}`), { credentials: 'omit' });
    if (!reply.ok) throw new Error(`${name}: ${reply.status}`);
    return (await reply.json()) as File;
  }
}
