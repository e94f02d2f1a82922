/** Camel-case words stand in kebab case in the stylesheets. */
const toKebabCase = (word: string): string => word.replace(/[A-Z]/g, (letter) => `-${letter.toLowerCase()}`);

/** Words, or names with a value: true adds the name, a text or number adds "name-value", the rest adds nothing. */
export type Modifiers = string | readonly string[] | Readonly<Record<string, unknown>>;

function wordsOf(modifiers: Modifiers): readonly string[] {
  if (typeof modifiers === 'string') return modifiers.split(' ').filter(Boolean);
  if (Array.isArray(modifiers)) return modifiers;
  return Object.entries(modifiers)
    .filter(([, value]) => value)
    .map(([name, value]) => (value === true ? name : `${name}-${value}`));
}

/** The block's class and one modifier class for each modifier: ("button", "rounded common"). */
export const withModifiers = (block: string, ...modifiers: (Modifiers | undefined)[]): string =>
  [
    block,
    ...modifiers.flatMap((some) => wordsOf(some ?? '')).map((word) => `${block}--${toKebabCase(word)}`),
  ].join(' ');

/** The record that the tag manager reads from a clicked element's `data-tracking`. */
export const trackingData = (interaction: string, text = '', pageName = ''): string =>
  JSON.stringify({ data_interaction: interaction, button_text: text, name: pageName });
