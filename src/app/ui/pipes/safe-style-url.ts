import { inject, Pipe, PipeTransform, SecurityContext } from '@angular/core';
import { DomSanitizer } from '@angular/platform-browser';
import { toCssUrl } from '#app/core/text/string-helpers';

/** The address of a picture for a style binding: `[style.background-image]="banner.image | safeStyleUrl"`. */
@Pipe({ name: 'safeStyleUrl' })
export class SafeStyleUrlPipe implements PipeTransform {
  private readonly sanitizer = inject(DomSanitizer);

  transform(address: string | null | undefined): string | null {
    return this.sanitizer.sanitize(SecurityContext.STYLE, toCssUrl(address));
  }
}
