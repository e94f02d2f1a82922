import { inject, Service } from '@angular/core';
import {
  InterpolatableTranslation,
  InterpolatableTranslationObject,
  TranslateCompiler,
  TranslateParser,
  Translation,
  TranslationObject,
} from '@ngx-translate/core';
import { formFor, isNumberForms, rulesOf } from './number-forms';
import { writtenLanguage } from './written-languages';

/** Lets every text bend its words by the number that it is given: `'products.quantity.crate' | translate: { count }`. */
@Service()
export class TextCompiler extends TranslateCompiler {
  private readonly parser = inject(TranslateParser);

  compile(text: Translation, code: string): InterpolatableTranslation {
    if (!isNumberForms(text)) return isGroup(text) ? this.compileTranslations(text, code) : text;
    // Few of all texts are ever shown.
    let rules: Intl.PluralRules | undefined;
    return (values, context) => {
      rules ??= rulesOf(writtenLanguage(code));
      return this.parser.interpolate(formFor(text, values?.['count'], rules), values, context) ?? '';
    };
  }

  /** The server's files are flat; others may hold groups of texts. */
  compileTranslations(texts: TranslationObject, code: string): InterpolatableTranslationObject {
    const compiled: InterpolatableTranslationObject = {};
    for (const key in texts) compiled[key] = this.compile(texts[key], code);
    return compiled;
  }
}

const isGroup = (text: Translation): text is TranslationObject => typeof text === 'object' && text !== null;
