/*
 * Copies each language with a shortened, capitalised name; a name without a bracket keeps its full
 * length.
 */
import type { Language } from '#app/api/settings/types';

/** "français (France)" → "Français" */
export const withReadableNames = (languages: readonly Language[]): Language[] =>
  languages.map((language) => {
    const name = language.name.split('(')[0]?.trim() ?? '';
    return { ...language, name: name.charAt(0).toLocaleUpperCase() + name.slice(1) };
  });
