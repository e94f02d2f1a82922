import { DOCUMENT, inject, Service } from '@angular/core';
import { injectCountryRules } from '#app/core/country/inject-country-rules';

const languageSheets = ['ar', 'am', 'en', 'my', 'el', 'vi'];
/** Greek and Vietnamese leave the Burmese sheet in place. */
const keepsBurmese = ['el', 'vi'];
const sheetOf = (language: string) => `/lang.${language}.css`;

/** Adds to the page the stylesheets that depend on country and language, and takes them away again. */
@Service()
export class StyleService {
  private readonly hasSheetForEnglish = injectCountryRules().hasSheetForEnglish;
  private readonly document = inject(DOCUMENT);
  private language = '';

  initialize(): Promise<void> {
    return this.setTheme(this.document.documentElement.dataset['theme'] || 'default');
  }

  setTheme(themeId: string): Promise<void> {
    return this.loadCss(`/theme.${themeId}.css`);
  }

  async includeRTL(isRightToLeft: boolean): Promise<void> {
    if (isRightToLeft) await this.loadCss('/rtl.css');
    else this.removeCss('/rtl.css');
  }

  /** The former language's sheet goes once the new one is there, so that no text shows without its fonts. */
  async includeLangStyles(code: string): Promise<void> {
    const language = (this.language = code.split('-')[0] ?? code);
    const hasOverlay = languageSheets.includes(language) && (language !== 'en' || this.hasSheetForEnglish);
    if (hasOverlay) await this.loadCss(sheetOf(language));
    if (this.language !== language) return;
    for (const other of languageSheets) {
      const stays = (hasOverlay && other === language) || (other === 'my' && keepsBurmese.includes(language));
      if (!stays) this.removeCss(sheetOf(other));
    }
  }

  /** Done when the browser has the stylesheet, or has failed to get it. */
  async loadCss(href: string): Promise<void> {
    if (this.find(href)) return;
    const link = this.document.createElement('link');
    Object.assign(link, { rel: 'stylesheet', type: 'text/css', href });
    await new Promise((done) => {
      link.onload = link.onerror = done;
      this.document.head.append(link);
    });
  }

  removeCss(href: string): void {
    this.find(href)?.remove();
  }

  private find(href: string): Element | undefined {
    const links = this.document.head.querySelectorAll('link[rel="stylesheet"][type="text/css"]');
    return [...links].find((link) => link.getAttribute('href') === href);
  }
}
