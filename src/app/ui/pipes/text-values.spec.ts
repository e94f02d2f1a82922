/*
 * Runs the parser through the real translation service, since it works in two steps: each value is
 * formatted first, then the finished sentence is tidied. The tables cover lists, numbers, absent
 * values and the blanks of Chinese texts.
 */
import { TestBed } from '@angular/core/testing';
import { Store } from '@ngrx/store';
import { provideTranslateParser, provideTranslateService, TranslateService } from '@ngx-translate/core';
import { TextValues } from './text-values';

// Undefined leaves a gap and null reads as 0. The Arabic amount ends in a full stop, and the two
// in a row become one. A whole number skips the quantity format, whose 12 significant digits would
// spoil one of 16.
it.each([
  ['en-US', ['Pils', 'Ale', 'Stout'], 'Gone: Pils, Ale, and Stout'],
  ['cs-CZ', ['Pils', 'Ale', 'Stout'], 'Gone: Pils, Ale a\u00a0Stout'],
  ['fr-FR', ['Pils', 'Ale'], 'Gone: Pils et Ale'],
  ['cs-CZ', ['Pils'], 'Gone: Pils'],
  ['cs-CZ', [], 'Gone: '],
  ['cs-CZ', undefined, 'Gone: '],
  ['ar-EG', '٥ ج.م.', 'Gone: ٥ ج.م'],
  ['cs-CZ', 1.3 + 2.6, 'Gone: 3,9'],
  ['cs-CZ', 1234567890123456, 'Gone: 1234567890123456'],
  ['cs-CZ', null, 'Gone: 0'],
])('writes into a text of %s: %s', (language, names, text) => {
  TestBed.configureTestingModule({
    providers: [
      provideTranslateService({ parser: provideTranslateParser(TextValues) }),
      { provide: Store, useValue: { selectSignal: () => () => ({ decimalSeparator: ',' }) } },
    ],
  });
  const texts = TestBed.inject(TranslateService);
  texts.setTranslation(language, { gone: 'Gone: {{ names }}.' });
  texts.use(language);
  expect(texts.instant('gone', { names })).toBe(`${text}.`);
});

// A blank between two Chinese characters falls away, but one inside a name is made fixed
// beforehand and so survives. Beside Latin letters the blanks stay.
it.each([
  ['北仓', '由北仓送货'],
  ['淡啤 瓶装', '由淡啤\u00a0瓶装送货'],
  ['North Depot', '由 North Depot 送货'],
])('sets no blanks around %s in Chinese', (name, text) => {
  // No store is provided here, which the parser allows.
  TestBed.configureTestingModule({
    providers: [provideTranslateService({ parser: provideTranslateParser(TextValues) })],
  });
  const texts = TestBed.inject(TranslateService);
  texts.setTranslation('zh-CN', { by: '由 {{ name }} 送货' });
  texts.use('zh-CN');
  expect(texts.instant('by', { name })).toBe(text);
});

// The count is filled in before the text is put together, or undefined would leave only "
// packages".
it.each([null, undefined, 0])('counts none where a text is given %s', (count) => {
  TestBed.configureTestingModule({
    providers: [provideTranslateService({ parser: provideTranslateParser(TextValues) })],
  });
  const texts = TestBed.inject(TranslateService);
  texts.setTranslation('en-US', { held: '{{ count }} packages' });
  texts.use('en-US');
  expect(texts.instant('held', { count })).toBe('0 packages');
});
