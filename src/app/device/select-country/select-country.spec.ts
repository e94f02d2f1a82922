/*
 * Drives the country page as a user would, by pressing buttons and typing, with fakes for the
 * public files and the phone. A helper opens the page with the wanted failures, language and
 * testers' code, and hands back the means to press, search and see which site was passed on.
 */
import { TestBed } from '@angular/core/testing';
import { NativeShell } from '#app/core/device/native-shell';
import { CountryFiles, MobileLocalization } from './country-files';
import { SelectCountryComponent } from './select-country';

const entry = (name: string, changes = {}) => ({
  name,
  isProduction: true,
  isAvailable: true,
  url: `https://${name}.example.test`,
  imageUrl: '',
  ...changes,
});
/**
 * The lower-case "egypt" tells the orders apart: sorted by character codes it would come after
 * "Zambia". Italy has no site yet, and Utopia is the one that only testers may see.
 */
const countries = [
  entry('egypt'),
  entry('Zambia'),
  entry('Italy', { isAvailable: false }),
  entry('Utopia', { isProduction: false }),
];

async function open({ failures = 0, language = 'en', testCode = undefined as string | undefined } = {}) {
  const changeCountry = vi.fn();
  // The English entry differs on purpose: the page must ignore it and keep its built-in "Country",
  // which the tests press.
  const texts: MobileLocalization = {
    en: { country: 'Land' },
    cs: { country: 'Země', 'btn-continue': '' },
  };
  const files: Partial<CountryFiles> = {
    readCountries: async () => {
      // Counts down with each call: with 1, the first read fails and the second gets the
      // countries.
      if (failures-- > 0) throw new Error('No network');
      return countries;
    },
    readTexts: async () => texts,
    readTestCode: async () => testCode,
  };
  // The phone answers last.
  const getLanguageCode = async () => {
    await new Promise((resolve) => setTimeout(resolve));
    return { value: language };
  };
  TestBed.configureTestingModule({
    providers: [
      { provide: CountryFiles, useValue: files },
      { provide: NativeShell, useValue: { platform: 'android', changeCountry, getLanguageCode } },
    ],
  });
  const fixture = TestBed.createComponent(SelectCountryComponent);
  // The phone's answer comes from a timer, so a real wait is needed before the page is looked at.
  await new Promise((resolve) => setTimeout(resolve, 5));
  await fixture.whenStable();
  const page: HTMLElement = fixture.nativeElement;
  const press = async (caption: string) => {
    // Finds nothing without complaint when no button has this caption, so a wrong step shows only
    // in a later expectation.
    const button = [...page.querySelectorAll('button')].find((one) => one.textContent.trim() === caption);
    button?.click();
    await fixture.whenStable();
  };
  const search = async (text: string) => {
    const field = page.querySelector('input')!;
    field.value = text;
    field.dispatchEvent(new Event('input'));
    await fixture.whenStable();
    return [...page.querySelectorAll('li')].map((item) => item.textContent.trim());
  };
  return { page, press, search, changeCountry };
}

it('lists the countries by their names, and finds them in any case', async () => {
  const { press, search } = await open();
  await press('Country');
  // Utopia is left out, because it is not in production and no code has been typed.
  expect(await search('')).toEqual(['egypt', 'Italy', 'Zambia']);
  expect(await search('AM')).toEqual(['Zambia']);
});

it('asks for the countries again when the phone has found its network', async () => {
  const { press, search } = await open({ failures: 1 });
  // Opening the list while it is still empty is what starts the second read.
  await press('Country');
  expect(await search('z')).toEqual(['Zambia']);
});

it('hands the site of a country to the phone app, once there is one', async () => {
  const { page, press, changeCountry } = await open();
  await press('Country');
  await press('Italy');
  await press('Continue');
  expect(page.textContent).toContain('Coming soon!');
  await press('Ok');
  expect(page.textContent).not.toContain('Coming soon!');
  // Choosing Italy has closed the list, so this press must open it again, by a button that now
  // bears the name of the chosen country.
  await press('Italy');
  await press('Zambia');
  await press('Continue');
  expect(changeCountry).toHaveBeenCalledExactlyOnceWith('https://Zambia.example.test');
});

it('shows the countries to come for the code of the testers alone', async () => {
  const { page, press, search } = await open({ testCode: '123456' });
  await press('Country');
  // A part of the code is an ordinary search, and no country's name contains it.
  expect(await search('12345')).toEqual([]);
  expect(await search('123456')).toEqual(['Utopia']);
  // The code is taken out of the field at once. Left there, it would filter out Utopia too.
  expect(page.querySelector('input')?.value).toBe('');
});

it('speaks the language of the phone, and English where a text is missing', async () => {
  const { page } = await open({ language: 'cs' });
  expect(page.textContent).toContain('Země');
  // The Czech text for this button is empty, which counts as missing.
  expect(page.textContent).toContain('Continue');
});
