import { inject, Service } from '@angular/core';
import { Store } from '@ngrx/store';
import { type InterpolationContext, TranslateDefaultParser } from '@ngx-translate/core';
import { selectCurrencyFormat } from '#app/core/settings/selectors';
import { writeQuantity } from './quantity-format';

/** Chinese has no blanks between words. Those in its texts are for values in other letters. */
const blankInChinese = /(?<=[\p{Script=Han}）]) (?=\p{Script=Han})/gu;

/** How values stand in texts: lists as the language writes them ("a, b and c"), parts of a package as the store does. */
@Service()
export class TextValues extends TranslateDefaultParser {
  private readonly format = inject(Store, { optional: true })?.selectSignal(selectCurrencyFormat);

  /** An amount in "ج.م." at the end of a sentence brings the full stop along. */
  override interpolate(...given: Parameters<TranslateDefaultParser['interpolate']>): string | undefined {
    const [text, values, context] = given;
    // " packages" says nothing.
    const counted = values && { ...values, count: (values['count'] as unknown) ?? 0 };
    return super
      .interpolate(text, counted, context)
      ?.replace(/([^.])\.\.(?=\s|$)/g, '$1.')
      .replace(blankInChinese, '');
  }

  protected override formatValue(value: unknown, context?: InterpolationContext): string | undefined {
    // The server may lack a name.
    if (value === undefined) return '';
    if (Array.isArray(value)) return writeList(value.map(String), context?.lang);
    // A number that the server left empty.
    if (value === null) return '0';
    if (typeof value === 'number' && !Number.isInteger(value))
      return writeQuantity(value, this.format?.(), 3);
    // A name keeps its own blanks.
    return super.formatValue(value, context)?.replace(blankInChinese, '\u00a0');
  }
}

/** Browsers know no "and" in Khmer, Burmese and Kinyarwanda. */
const writeList = (names: readonly string[], language = 'en'): string =>
  Intl.ListFormat.supportedLocalesOf(language).length
    ? new Intl.ListFormat(language).format(names)
    : names.join(', ');
