import { HttpClient } from '@angular/common/http';
import { inject, Injector, Service } from '@angular/core';
import { TranslateService } from '@ngx-translate/core';
import { firstValueFrom } from 'rxjs';
import { retryWithPauses } from '#app/core/store/operators';
import { LocaleData } from './locale-data';

type Texts = Record<string, string>;

/** Written by the build: the areas whose texts an area shows, and the area behind each beginning of a key. */
interface AreaIndex {
  shows: Record<string, string[]>;
  owners: Record<string, string>;
}

/**
 * Loads the texts of an area with its pages, and how the language writes dates. The texts of the first screen are
 * there already, and it shows no dates.
 */
@Service()
export class AreaTexts {
  private readonly http = inject(HttpClient);
  private readonly injector = inject(Injector);
  private readonly localeData = inject(LocaleData);

  private readonly files = new Map<string, Promise<object>>();
  /** What has been shown so far: another language brings texts for all of it. */
  private readonly areas = new Set<string>();
  private readonly joined = new Set<string>();

  async load(area: string): Promise<void> {
    const { shows } = await this.readIndex();
    await this.add(shows[area] ?? []);
  }

  /** For a key that no loaded text answers. */
  async loadFor(key: string): Promise<void> {
    const { owners } = await this.readIndex();
    const parts = key.split('.');
    const area = parts.map((_, index) => owners[parts.slice(0, index + 1).join('.')]).find(Boolean);
    if (area) await this.add([area]);
  }

  /** Goes into a language that is about to be used. What does not arrive is asked for again with its area. */
  async inLanguage(code: string): Promise<Texts> {
    const texts = [...this.areas].map((area) => this.readArea(code, area).catch(() => ({})));
    if (texts.length) await this.localeData.load(code);
    return Object.assign({}, ...(await Promise.all(texts))) as Texts;
  }

  private async add(areas: string[]): Promise<void> {
    // The texts' service asks this one for texts, so it can't be there from the beginning.
    const translateService = this.injector.get(TranslateService);
    for (const area of areas) this.areas.add(area);
    const present = translateService.getCurrentLang();
    if (present) void this.inLanguage(present);
    await firstValueFrom(translateService.get('-')).catch(() => undefined);
    const missing = translateService
      .getLangs()
      .flatMap((code) => areas.map((area) => ({ code, area })))
      .filter(({ code, area }) => !this.joined.has(`${code}/${area}`));
    const joining = missing.map(async ({ code, area }) => {
      translateService.setTranslation(code, await this.readArea(code, area), true);
      this.joined.add(`${code}/${area}`);
    });
    await Promise.all([this.localeData.load(translateService.getCurrentLang() ?? ''), ...joining]);
  }

  private readIndex = () => this.read<AreaIndex>('areas');

  private readArea = (code: string, area: string) => this.read<Texts>(`${encodeURIComponent(code)}/${area}`);

  private read<T extends object>(name: string): Promise<T> {
    const known = this.files.get(name);
    if (known) return known as Promise<T>;
    const file = firstValueFrom(
      this.http.get<T>(`./assets/localizations/${name}.json`).pipe(retryWithPauses(2, 500)),
    );
    this.files.set(name, file);
    file.catch(() => this.files.delete(name));
    return file;
  }
}

/** The code of an area, ready when its texts are there too. For the route table. */
export const withTexts =
  <T>(area: string, load: () => Promise<T>) =>
  async (): Promise<T> => {
    const [code] = await Promise.all([load(), inject(AreaTexts).load(area)]);
    return code;
  };

/** Lets a page wait for the texts that are there from the start, so that it is built once, with its words. */
export const firstTextsReady = async (): Promise<true> => {
  await firstValueFrom(inject(TranslateService).get('-')).catch(() => undefined);
  return true;
};
