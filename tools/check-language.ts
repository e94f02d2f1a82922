import { readFileSync } from 'node:fs';
import { gzipSync } from 'node:zlib';
import { isNumberForms, type NumberForms, rulesOf } from '#app/core/language/number-forms';
import { readTexts, type Text } from './localizations.ts';

/** Compressed bytes of the texts that the sign-in screen waits for. */
const firstTextsBudget = 8000;

/** These are the same in many languages. */
const international = new Set(
  'app apple distributor email google hl id kg min ok online pdf sap sku sms trend video whatsapp xlsx'.split(
    ' ',
  ),
);

/** Counts that texts may meet; millions and parts of a crate bend words in some languages, but not in need. */
const numbers = Array.from({ length: 200 }, (_, index) => index + 1);

export interface Findings {
  /** The check refuses these. */
  problems: string[];
  /** These may be right; somebody should look at them. */
  notes: string[];
}

/** What the texts of a language lack beside the English ones. One without any file is still to be written. */
export function checkLanguage(language: string): Findings {
  const problems: string[] = [];
  const notes: string[] = [];
  const english = readTexts('en-US');
  const texts = readTexts(language, problems);
  if (!texts.size) return { problems, notes: [`${language}: not written yet, English shows`] };
  for (const [area, known] of english) {
    const own = texts.get(area);
    if (!own) {
      problems.push(`${language}: no file src/app/${area}/i18n/${language}.json`);
      continue;
    }
    for (const [key, text] of Object.entries(known)) {
      const written = own[key];
      if (written === undefined) problems.push(`${language}: no text for ${key} of ${area}`);
      else {
        problems.push(
          ...faultsOf(written, text, language).map((fault) => `${language}: ${key} of ${area} ${fault}`),
        );
        if (language !== 'en-US' && isUntranslated(written, text))
          notes.push(`${language}: ${key} of ${area} is the same as in English: ${JSON.stringify(text)}`);
      }
    }
    for (const key in own) {
      if (!(key in known)) problems.push(`${language}: ${key} of ${area} is unknown in English`);
    }
  }
  const weight = gzipSync(readFileSync(`src/assets/localizations/${language}.json`)).length;
  if (weight > firstTextsBudget)
    notes.push(
      `${language}: the first texts weigh ${(weight / 1000).toFixed(1)} kB of ${firstTextsBudget / 1000} kB`,
    );
  return { problems, notes };
}

/** In other places and marks than English has, and in forms that the language lacks or needs. */
export function faultsOf(text: Text, english: Text, language: string): string[] {
  const model = isNumberForms(english) ? english.other : english;
  const places = placesIn(model);
  const faultsIn = (form: string, canLackCount = false): string[] => {
    const own = placesIn(form);
    const lacking = places.filter((place) => !own.includes(place) && !(canLackCount && place === 'count'));
    const unknown = own.filter((place) => !places.includes(place));
    return [
      ...lacking.map((place) => `lacks {{ ${place} }}`),
      ...unknown.map((place) => `has {{ ${place} }}, which English lacks`),
      ...(marksIn(form) === marksIn(model)
        ? []
        : [`has other marks than English: ${marksIn(model) || 'none'}`]),
    ];
  };
  const rules = rulesOf(language);
  const numbersFor = (name: Intl.LDMLPluralRule) => numbers.filter((number) => rules.select(number) === name);
  const needed = rules.resolvedOptions().pluralCategories.filter((name) => numbersFor(name).length);
  if (!isNumberForms(text)) {
    const lacksForms = isNumberForms(english) && needed.length > 1;
    return [...faultsIn(text), ...(lacksForms ? [`needs the forms ${needed.join(', ')}`] : [])];
  }
  const { pluralCategories } = rules.resolvedOptions();
  const forms = Object.entries(text as NumberForms) as [Intl.LDMLPluralRule, string][];
  return [
    ...(places.includes('count') || isNumberForms(english)
      ? []
      : ['has forms, but no {{ count }} in English']),
    ...needed.filter((name) => !(name in text)).map((name) => `lacks the form "${name}"`),
    ...forms.flatMap(([name, form]) =>
      pluralCategories.includes(name)
        ? faultsIn(form, name === 'zero' || numbersFor(name).length === 1)
        : [`has the form "${name}", which the language lacks`],
    ),
  ];
}

const placesIn = (text: string): string[] =>
  [...text.matchAll(/{{\s*([\w.]+)\s*}}/g)].map(([, place = '']) => place);

const marksIn = (text: string): string => (text.match(/<[^>]+>/g) ?? []).sort().join(' ');

function isUntranslated(text: Text, english: Text): boolean {
  if (JSON.stringify(text) !== JSON.stringify(english)) return false;
  const all = isNumberForms(text) ? Object.values(text).join(' ') : text;
  const words = all.replace(/{{.*?}}|<.*?>|\S+\.\S+/g, ' ').match(/\p{L}[\p{L}-]+/gu) ?? [];
  return words.some((word) => !international.has(word.toLowerCase().replace('-', '')));
}
