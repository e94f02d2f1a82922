import { inject, Pipe, PipeTransform } from '@angular/core';
import { TranslateService } from '@ngx-translate/core';
import { isText } from './texts';

/**
 * For keys made of server data: the key where it has a text, else the server's own words. The translation
 * pipe follows it. Impure, since the answer changes when texts arrive.
 */
@Pipe({ name: 'translateFallback', pure: false })
export class TranslateFallbackPipe implements PipeTransform {
  private readonly translateService = inject(TranslateService);

  transform(key: string, fallback: string): string {
    return key && isText(this.translateService.instant(key), key) ? key : fallback;
  }
}
