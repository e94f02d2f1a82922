/*
 * Runs number forms through the real translate service with `TextCompiler` as its compiler, and
 * checks which form a count picks. Plural rules come from the browser, so the rows cover languages
 * with different sets of forms as well as codes it may not know.
 */
import { TestBed } from '@angular/core/testing';
import { provideTranslateCompiler, provideTranslateService, TranslateService } from '@ngx-translate/core';
import { TextCompiler } from './text-compiler';

const crates = {
  'en-US': { one: '{{ count }} crate', other: '{{ count }} crates' },
  'cs-CZ': {
    one: '{{ count }} přepravka',
    few: '{{ count }} přepravky',
    many: '{{ count }} přepravky',
    other: '{{ count }} přepravek',
  },
  'ar-EG': {
    one: 'صندوق واحد',
    two: 'صندوقان',
    few: '{{ count }} صناديق',
    many: '{{ count }} صندوقًا',
    other: '{{ count }} صندوق',
  },
  'vi-VN': '{{ count }} thùng',
};

// '1,04' is read as 1.04, for which Czech has the form 'many', but is written as given. For
// `pt-MZ` the rules of Portugal apply, so 0 takes 'other'; those of Brazil would give '0 crate'.
it.each([
  ['en-US', 1, '1 crate'],
  ['en-US', 0, '0 crates'],
  ['cs-CZ', 3, '3 přepravky'],
  ['cs-CZ', 57, '57 přepravek'],
  ['cs-CZ', '1,04', '1,04 přepravky'],
  ['ar-EG', 2, 'صندوقان'],
  ['ar-EG', 7, '7 صناديق'],
  ['ar-EG', 57, '57 صندوقًا'],
  ['ar-EG', 100, '100 صندوق'],
  ['vi-VN', 1, '1 thùng'],
  ['pt-MZ', 0, '0 crates'],
  // Spoken elsewhere, and unknown to browsers.
  ['en-JM', 1, '1 crate'],
  ['rw-RW', 1, '1 crate'],
])('bends the words of %s by the number %s', (code, count, text) => {
  TestBed.configureTestingModule({
    providers: [provideTranslateService({ compiler: provideTranslateCompiler(TextCompiler) })],
  });
  const texts = TestBed.inject(TranslateService);
  // Codes without words of their own borrow the English forms, while the rules still follow the
  // code.
  texts.setTranslation(code, { 'cart.crates': code in crates ? crates[code as 'en-US'] : crates['en-US'] });
  texts.use(code);
  expect(texts.instant('cart.crates', { count })).toBe(text);
});
