/*
 * Lets the user pick a country and hands the address of its site to the phone app. Countries,
 * texts, the testers' code and the phone's language are asked for side by side and may arrive in
 * any order. Each goes into a signal of its own, and the texts and the visible list are computed
 * from those, so the page corrects itself with every arrival.
 */
import { Component, computed, inject, signal } from '@angular/core';
import { NativeService } from '#app/core/device/native-service';
import { NativeShell } from '#app/core/device/native-shell';
import { searchFor } from '#app/core/text/string-helpers';
import { textOrder } from '#app/core/text/text-order';
import { ButtonComponent } from '#app/ui/button/button';
import { Icon } from '#app/ui/icon/icon';
import { ModalComponent } from '#app/ui/modals/modal/modal';
import { ImagePipe } from '#app/ui/pipes/asset-paths';
import { CountryFiles, MobileLocalization, SelectCountryEntry } from './country-files';

/** The page stands before any server is known, so it brings its texts along. */
const englishTexts = {
  welcome: 'Welcome to',
  'select-country': 'Select your country',
  country: 'Country',
  'search-country': 'Search country',
  'modal-title': 'Coming soon!',
  'modal-content': 'This application is not yet available in your country.',
  'btn-continue': 'Continue',
  'btn-ok': 'Ok',
};

/** The first page of the phone app: it asks for the country, whose site the app then opens. */
@Component({
  selector: 'kav-select-country',
  imports: [ButtonComponent, Icon, ImagePipe, ModalComponent],
  templateUrl: './select-country.html',
  styleUrl: './select-country.css',
})
export class SelectCountryComponent {
  private readonly files = inject(CountryFiles);
  /**
   * Optional because the guard of this page also lets it open in debug mode, where there may be no
   * phone app to provide it.
   */
  private readonly shell = inject(NativeShell, { optional: true });

  private readonly entries = signal<readonly SelectCountryEntry[]>([]);
  private readonly localization = signal<MobileLocalization>({});
  private readonly languageCode = signal('en');
  private readonly testCode = signal<string | undefined>(undefined);
  /**
   * Nothing here sets it back, so the testers' list stays until the page is made anew.
   */
  private readonly isTest = signal(false);

  protected readonly chosen = signal<SelectCountryEntry | null>(null);
  protected readonly searchText = signal('');
  protected readonly isListOpen = signal(false);
  protected readonly isComingSoon = signal(false);

  protected readonly texts = computed(() => {
    const code = this.languageCode();
    // English uses the built-in texts even if the file has its own, and a language the file lacks
    // adds nothing.
    const own = (code !== 'en' && this.localization()[code]) || {};
    // Without this filter, an empty text would be spread over the English one and leave a blank on
    // the page.
    const written = Object.entries(own).filter(([, text]) => text);
    return { ...englishTexts, ...(Object.fromEntries(written) as Partial<typeof englishTexts>) };
  });

  protected readonly shown = computed(() => {
    const isFound = searchFor(this.searchText());
    const inOrder = textOrder();
    // The two flags must differ: normally isTest is false and countries in production pass, and
    // after the code it is true and only the others do. The lists never mix.
    return this.entries()
      .filter((entry) => entry.isProduction !== this.isTest())
      .filter((entry) => isFound(entry.name))
      .toSorted((one, other) => inOrder(one.name, other.name));
  });

  constructor() {
    // What does not arrive leaves the page as it is: without countries, or in English.
    const keep = () => undefined;
    this.readCountries();
    this.files.readTexts().then((texts) => this.localization.set(texts), keep);
    void this.files.readTestCode().then((code) => this.testCode.set(code));
    inject(NativeService)
      .getLanguageCode()
      .then(({ value }) => this.languageCode.set(value), keep);
  }

  /**
   * Both opening and closing start with an empty search, so a filter from last time never hides
   * countries.
   */
  protected toggleList(): void {
    this.isListOpen.update((isOpen) => !isOpen);
    // The phone may have been without a network when the app started.
    if (this.isListOpen() && !this.entries().length) this.readCountries();
    this.searchText.set('');
  }

  protected search(text: string): void {
    // While the code has not arrived it is undefined and equals no text, so whatever is typed is
    // an ordinary search.
    const isTestCode = text !== '' && text === this.testCode();
    if (isTestCode) this.isTest.set(true);
    this.searchText.set(isTestCode ? '' : text);
  }

  protected choose(entry: SelectCountryEntry): void {
    this.chosen.set(entry);
    // Relies on the list being open, since this toggles: called while it is closed, it would open
    // it.
    this.toggleList();
  }

  protected continue(): void {
    const entry = this.chosen();
    // Only a country with a site reaches the phone app. Otherwise the notice appears, and the
    // choice stays as it was.
    if (entry?.isAvailable) this.shell?.changeCountry(entry.url);
    else this.isComingSoon.set(true);
  }

  /**
   * A failure leaves the entries empty, and that is the state in which toggleList reads again.
   */
  private readCountries(): void {
    this.files.readCountries().then(
      (countries) => this.entries.set(countries),
      () => undefined,
    );
  }
}
