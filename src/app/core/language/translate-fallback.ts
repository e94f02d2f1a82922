import { inject, Pipe, PipeTransform } from '@angular/core';
import { TranslateService } from '@ngx-translate/core';

/**
 * For keys made of server data: the key where it has a text, else the server's own words. The translation
 * pipe follows it. Impure, since the answer changes when texts arrive.
 */
@Pipe({ name: 'translateFallback', pure: false })
export class TranslateFallbackPipe implements PipeTransform {
  private readonly translateService = inject(TranslateService);

  transform(key: string, fallback: string): string {
    const text: unknown = key && this.translateService.instant(key);
    return typeof text === 'string' && text !== key ? key : fallback;
  }
}
