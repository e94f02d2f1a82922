import { inject } from '@angular/core';
import { TranslateService } from '@ngx-translate/core';

/** Texts for computed values: they follow the language, and texts that arrive later. Templates use the pipe. */
export function injectTexts(): (key: string, values?: object) => string {
  const service = inject(TranslateService);
  return (key, values) => service.instant(key, values) as string;
}

/** For keys made of the server's codes: our text, or else the given words, mostly the server's own. */
export function injectCodeTexts(): (key: string, otherwise: string, values?: object) => string {
  const textOf = injectTexts();
  return (key, otherwise, values) => {
    const text = textOf(key, values);
    return isText(text, key) ? text : otherwise;
  };
}

/** A key without a text comes back itself, or empty as long as one is looked for, and a part of a key as an object. */
export const isText = (text: unknown, key: string): text is string =>
  typeof text === 'string' && text !== '' && text !== key;
