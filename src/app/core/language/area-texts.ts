import { HttpClient } from '@angular/common/http';
import { inject, Injector, Service } from '@angular/core';
import { TranslateService } from '@ngx-translate/core';
import { firstValueFrom } from 'rxjs';
import { StorageKey } from '#app/core/config/storage-key';
import { isSignedIn } from '#app/core/session/signed-in';
import { retryWithPauses } from '#app/core/store/operators';
import { LocaleData } from './locale-data';
import { writtenLanguage } from './written-languages';

type Texts = Record<string, string>;

/**
 * Loads the texts of an area with its pages, and how the language writes dates. The texts of the first screen are
 * there already, and it shows no dates.
 */
@Service()
export class AreaTexts {
  private readonly http = inject(HttpClient);
  private readonly injector = inject(Injector);
  private readonly localeData = inject(LocaleData);

  private readonly replies = new Map<string, Promise<Texts>>();
  /** What has been shown so far: another language brings texts for all of it. The frame of signed-in users needs its own. */
  private readonly files = new Set(isSignedIn() ? ['shared'] : []);
  /** Frame and pages ask for the same files side by side, and each is large. */
  private readonly joined = new Map<string, Promise<void>>();

  /** What several areas show stands in a file of its own. */
  async load(area: string): Promise<void> {
    await Promise.all([this.add('shared'), this.add(area)]);
  }

  /** For a key that no loaded text answers. */
  async loadFor(key: string): Promise<void> {
    // Written by the build: the file behind each beginning of a key.
    const owners = await this.read('owners');
    const parts = key.split('.');
    const file = parts.map((_, index) => owners[parts.slice(0, index + 1).join('.')]).find(Boolean);
    if (file) await this.add(file);
  }

  /** All texts so far, in a language that is about to be used. What does not arrive is asked for again with its area. */
  async inLanguage(code: string): Promise<Texts> {
    const texts = [...this.files].map(async (file) => {
      const read = await this.readIn(code, file).catch(() => null);
      if (read) this.joined.set(`${code}/${file}`, Promise.resolve());
      return read;
    });
    if (texts.length) await this.localeData.load(code);
    return Object.assign({}, ...(await Promise.all(texts))) as Texts;
  }

  private async add(file: string): Promise<void> {
    // The texts' service asks this one for texts, so it can't be there from the beginning.
    const translateService = this.injector.get(TranslateService);
    this.files.add(file);
    // The texts of the first screen may still be on their way.
    const last = localStorage.getItem(StorageKey.currentLanguage);
    if (last) void Promise.all([this.localeData.load(last), this.readIn(last, file)]).catch(() => undefined);
    await firstValueFrom(translateService.get('-')).catch(() => undefined);
    const joining = translateService.getLangs().map((code) => this.join(translateService, code, file));
    await Promise.all([this.localeData.load(translateService.getCurrentLang() ?? ''), ...joining]);
  }

  private join(translateService: TranslateService, code: string, file: string): Promise<void> {
    const name = `${code}/${file}`;
    const known = this.joined.get(name);
    if (known) return known;
    const joining = this.readIn(code, file).then((texts) => {
      translateService.setTranslation(code, texts, true);
    });
    this.joined.set(name, joining);
    joining.catch(() => this.joined.delete(name));
    return joining;
  }

  /** In English where the language lacks them, as after half a release. */
  private readIn = (code: string, file: string) =>
    this.read(`${writtenLanguage(code)}/${file}`).catch(() => this.read(`en-US/${file}`));

  private read(name: string): Promise<Texts> {
    const known = this.replies.get(name);
    if (known) return known;
    const reply = firstValueFrom(
      this.http.get<Texts>(`./assets/localizations/${name}.json`).pipe(retryWithPauses(2, 500)),
    );
    this.replies.set(name, reply);
    reply.catch(() => this.replies.delete(name));
    return reply;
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
