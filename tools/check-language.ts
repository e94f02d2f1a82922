import { readFileSync } from 'node:fs';
import { gzipSync } from 'node:zlib';
import { isNumberForms, type NumberForms, rulesOf } from '#app/core/language/number-forms';
import { readTexts, type Text } from './localizations.ts';

/** Compressed bytes of the texts that the sign-in screen waits for. */
const firstTextsBudget = 8000;

/** Words that are the same in many languages. */
const international = new Set(
  'app apple distributor email google hl id ii iii iv kg min ok online pdf sap sku sms trend video whatsapp xlsx'.split(
    ' ',
  ),
);

/** Places that hold the number by which words bend. */
const counts = ['count', 'balance', 'timeleft'];

/** Counts that texts may meet; millions and parts of a crate bend words in some languages, but not in need. */
const numbers = Array.from({ length: 200 }, (_, index) => index + 1);

/** The forms that a language knows, and for how many of these numbers. */
type Forms = ReadonlyMap<Intl.LDMLPluralRule, number>;

function formsOf(language: string): Forms {
  const rules = rulesOf(language);
  const names = numbers.map((number) => rules.select(number));
  return new Map(
    rules
      .resolvedOptions()
      .pluralCategories.map((name) => [name, names.filter((other) => other === name).length]),
  );
}

/** Texts that are rightly the same as the English ones, by language. */
const sameAsEnglish = JSON.parse(
  readFileSync(new URL('same-as-english.json', import.meta.url), 'utf8'),
) as Record<string, string[] | undefined>;

interface Findings {
  problems: string[];
  /** Keys that show in English until somebody has translated them. Only a release refuses these. */
  untranslated: string[];
}

/** What the texts of a language lack beside the English ones. */
export function checkLanguage(language: string): Findings {
  const problems: string[] = [];
  const untranslated: string[] = [];
  const texts = readTexts(language, problems);
  const forms = formsOf(language);
  const accepted = new Set(sameAsEnglish[language]);
  for (const [area, known] of readTexts('en-US')) {
    const own = texts.get(area) ?? {};
    for (const [key, text] of Object.entries(known)) {
      const written = own[key];
      if (written === undefined) {
        accepted.delete(key);
        untranslated.push(key);
        continue;
      }
      problems.push(
        ...faultsOf(written, text, forms).map((fault) => `${language}: ${key} of ${area} ${fault}`),
      );
      if (language !== 'en-US' && isUntranslated(written, text) && !accepted.delete(key))
        untranslated.push(key);
    }
    for (const key in own) {
      if (!(key in known)) problems.push(`${language}: ${key} of ${area} is unknown in English`);
    }
  }
  for (const key of accepted)
    problems.push(`${language}: ${key} is not as in English, as tools/same-as-english.json has it`);
  const weight = gzipSync(readFileSync(`src/assets/localizations/${language}.json`)).length;
  if (weight > firstTextsBudget)
    problems.push(
      `${language}: the first texts weigh ${(weight / 1000).toFixed(1)} kB of ${firstTextsBudget / 1000} kB`,
    );
  return { problems, untranslated };
}

/** Places and marks that differ from the English ones, and number forms that the language lacks or needs. */
function faultsOf(text: Text, english: Text, known: Forms): string[] {
  const model = isNumberForms(english) ? english.other : english;
  const places = placesIn(model);
  const faultsIn = (form: string, canLackCount = false): string[] => {
    const own = placesIn(form);
    const lacking = places.filter(
      (place) => !own.includes(place) && !(canLackCount && counts.includes(place)),
    );
    const unknown = own.filter((place) => !places.includes(place));
    return [
      ...lacking.map((place) => `lacks {{ ${place} }}`),
      ...unknown.map((place) => `has {{ ${place} }}, which English lacks`),
      ...(marksIn(form) === marksIn(model)
        ? []
        : [`has other marks than English: ${marksIn(model) || 'none'}`]),
    ];
  };
  const needed = [...known].flatMap(([name, amount]) => (amount ? [name] : []));
  if (!isNumberForms(text)) {
    const lacksForms = isNumberForms(english) && needed.length > 1;
    return [...faultsIn(text), ...(lacksForms ? [`needs the forms ${needed.join(', ')}`] : [])];
  }
  const forms = Object.entries(text as NumberForms) as [Intl.LDMLPluralRule, string][];
  return [
    ...(places.includes('count') || isNumberForms(english)
      ? []
      : ['has forms, but no {{ count }} in English']),
    ...needed.filter((name) => !(name in text)).map((name) => `lacks the form "${name}"`),
    ...forms.flatMap(([name, form]) =>
      known.has(name)
        ? faultsIn(form, name === 'zero' || known.get(name) === 1)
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
