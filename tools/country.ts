import { existsSync, readFileSync, writeFileSync } from 'node:fs';
import { configurationNames } from '#app/core/config/configuration-names';

/** A build for a country without rules would start, and take other ones. */
export function checkCountry(country: string): string[] {
  if (!configurationNames.some((name) => name === country))
    return [`There is no country "${country}". There are: ${configurationNames.join(', ')}.`];
  const theme = `src/themes/theme.${country.toLowerCase()}.css`;
  return existsSync(theme) ? [] : [`${country} has no theme: ${theme} is missing.`];
}

/** The client reads from the page which theme is the country's. */
export function nameTheme(folder: string, country: string): void {
  const page = readFileSync(`${folder}/index.html`, 'utf8');
  writeFileSync(`${folder}/index.html`, page.replace('<html', `<html data-theme="${country.toLowerCase()}"`));
}
