import { inject, Service } from '@angular/core';
import {
  MissingTranslationHandler,
  MissingTranslationHandlerParams,
  TranslateService,
} from '@ngx-translate/core';
import { AreaTexts } from './area-texts';

/**
 * Brings the texts of dialogs and parts that come from an area which no page has opened yet. Until they are
 * there nothing shows; a key that has no text anywhere shows itself.
 */
@Service()
export class MissingTexts extends MissingTranslationHandler {
  private readonly areaTexts = inject(AreaTexts);
  private readonly sought = new Set<string>();
  private readonly coming = new Set<string>();

  handle({ key, translateService }: MissingTranslationHandlerParams): string {
    // Words of the server pass here too, and at the start there are no texts at all.
    if (!/^[\w-]+(\.[\w-]+)+$/.test(key) || !translateService.getLangs().length) return key;
    if (!this.sought.has(key)) {
      this.sought.add(key);
      this.coming.add(key);
      void this.seek(key, translateService);
    }
    return this.coming.has(key) ? '' : key;
  }

  private async seek(key: string, translateService: TranslateService): Promise<void> {
    // The asking template is rendered to its end first.
    await Promise.resolve();
    await this.areaTexts.loadFor(key).catch(() => undefined);
    this.coming.delete(key);
    // Whoever shows the key looks again.
    for (const code of translateService.getLangs()) translateService.setTranslation(code, {}, true);
  }
}
