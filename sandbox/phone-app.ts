/**
 * Builds the two JSON files that are served under the app-countries path: the list of countries
 * and the texts by language. Each entry pairs a path with a `write` function, which serialises the
 * content into a new Blob whenever it is called.
 */
const json = (path: string, content: unknown) => ({
  path: `/app-countries/${path}`,
  write: () => new Blob([JSON.stringify(content)], { type: 'application/json' }),
});

/**
 * The spread comes last, so `changes` wins over the defaults: Egypt stays a production country but
 * is not available.
 */
const country = (name: string, changes = {}) => ({
  name,
  isProduction: true,
  isAvailable: true,
  url: `https://${name.toLowerCase()}.example.test/`,
  imageUrl: '',
  ...changes,
});

/** The public folder that the phone app reads before it knows a country. */
export const countryFiles = [
  json('countries.json', [
    country('Vietnam'),
    country('Czechia'),
    country('Egypt', { isAvailable: false }),
    country('Italy'),
    country('Utopia', { isProduction: false }),
  ]),
  json('mobile.localization.json', {
    en: { 'btn-continue': 'Go on' },
    cs: {
      welcome: 'Vítejte v',
      'select-country': 'Vyberte svou zemi',
      country: 'Země',
      'search-country': 'Hledat zemi',
      'modal-title': 'Už brzy!',
      'modal-content': 'Aplikace ve vaší zemi zatím není k dispozici.',
      'btn-continue': 'Pokračovat',
      'btn-ok': '',
    },
  }),
];
