/** Camel-case words stand in kebab case in the stylesheets. */
const toKebabCase = (word: string): string => word.replace(/[A-Z]/g, (letter) => `-${letter.toLowerCase()}`);

/** The block's class and one modifier class for each word: ("button", "rounded common"). */
export const withModifiers = (block: string, words = ''): string =>
  [
    block,
    ...words
      .split(' ')
      .filter(Boolean)
      .map((word) => `${block}--${toKebabCase(word)}`),
  ].join(' ');

/** The record that the tag manager reads from a clicked element's `data-tracking`. */
export const trackingData = (interaction: string, text = '', pageName = ''): string =>
  JSON.stringify({ data_interaction: interaction, button_text: text, name: pageName });
