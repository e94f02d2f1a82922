import { Service } from '@angular/core';
import { type Locale, setDefaultOptions } from 'date-fns';
import { languageChanges } from './language-changes';

/** How dates are written in each language. English is built in, the others load on demand. */
@Service()
export class LocaleData {
  private readonly dateLocales = new Map<string, Locale>();
  private inUse = '';

  /** Never fails: without its names of months and days a language is written with the English ones. */
  async load(code: string): Promise<void> {
    try {
      const { dateLocales } = await import('./date-locales');
      const locale = await dateLocales[code.split('-')[0] ?? code]?.();
      if (locale) this.dateLocales.set(code, locale);
      if (code === this.inUse) this.use(code);
    } catch (error) {
      console.warn(`The formats of ${code} could not be loaded`, error);
    }
  }

  /** From now on the date library writes in this language. */
  use(code: string): void {
    this.inUse = code;
    setDefaultOptions({ locale: this.dateLocales.get(code) });
    languageChanges.update((count) => count + 1);
  }
}
