import { inject, Pipe, PipeTransform, SecurityContext } from '@angular/core';
import { DomSanitizer, SafeHtml } from '@angular/platform-browser';

const cleaned = new Map<string, SafeHtml>();

/**
 * For markup that stands in every row of a list. The framework would parse a whole document to clean it, row by row;
 * this does so once for each text.
 */
@Pipe({ name: 'cleanMarkup' })
export class CleanMarkupPipe implements PipeTransform {
  private readonly sanitizer = inject(DomSanitizer);

  transform(markup: string): SafeHtml {
    const known = cleaned.get(markup);
    if (known) return known;
    const clean = this.sanitizer.sanitize(SecurityContext.HTML, markup) ?? '';
    const safe = this.sanitizer.bypassSecurityTrustHtml(clean);
    cleaned.set(markup, safe);
    return safe;
  }
}
