/*
 * Shows a translated key in a small component while the test itself answers the requests for text
 * files. Each test starts with the first English texts loaded and those of the areas still to
 * come, either by loading an area or by showing a key that has no text yet.
 */
import { HttpTestingController } from '@angular/common/http/testing';
import { Component, signal } from '@angular/core';
import { ComponentFixture, TestBed } from '@angular/core/testing';
import {
  provideMissingTranslationHandler,
  provideTranslateLoader,
  provideTranslateService,
  TranslatePipe,
  TranslateService,
} from '@ngx-translate/core';
import { startStore } from '../../../testing/store-test-bed';
import { AreaTexts } from './area-texts';
import { MissingTexts } from './missing-texts';
import { TranslationLoader } from './translation-loader';

@Component({ selector: 'kav-text', imports: [TranslatePipe], template: `{{ key() | translate }}` })
class Text {
  readonly key = signal('bar.title');
}

describe('the texts of an area', () => {
  let http: HttpTestingController;
  let fixture: ComponentFixture<Text>;

  // Requests start only after earlier promises have settled, so `expectOne`, which throws when it
  // finds none, is tried until the request is there.
  async function answer(file: string, texts: object): Promise<void> {
    const url = `./assets/localizations/${file}.json`;
    (await vi.waitFor(() => http.expectOne(url))).flush(texts);
  }
  const expectText = (text: string) => vi.waitFor(() => expect(fixture.nativeElement.textContent).toBe(text));

  beforeEach(async () => {
    ({ http } = startStore(
      provideTranslateService({
        loader: provideTranslateLoader(TranslationLoader),
        missingTranslationHandler: provideMissingTranslationHandler(MissingTexts),
      }),
    ));
    TestBed.inject(TranslateService).use('en-US');
    await answer('en-US', { 'first.title': 'First' });
    await vi.waitFor(() => expect(TestBed.inject(TranslateService).isLoading()).toBe(false));
  });

  it('come with its pages, and again in another language', async () => {
    // Not awaited yet: it settles only after both files below are answered.
    const loaded = TestBed.inject(AreaTexts).load('home');
    await answer('en-US/shared', { 'bar.title': 'Bar' });
    await answer('en-US/home', { 'home.title': 'Home' });
    await loaded;
    fixture = TestBed.createComponent(Text);
    await expectText('Bar');

    TestBed.inject(TranslateService).use('cs-CZ');
    await answer('cs-CZ/shared', { 'bar.title': 'Výčep' });
    await answer('cs-CZ/home', { 'home.title': 'Domů' });
    // The main file brings no texts, so the Czech title must come from the shared one.
    await answer('cs-CZ', {});
    await expectText('Výčep');
  });

  it('come with a part that no page announced; an unknown key shows itself', async () => {
    fixture = TestBed.createComponent(Text);
    await expectText('');
    // Beginnings of a key are tried from the shortest: `bar.title` finds its file at `bar`.
    await answer('owners', { bar: 'bar', 'home.new': 'home' });
    await answer('en-US/bar', { 'bar.title': 'Bar' });
    await expectText('Bar');
    // Its beginning leads to the same file, which is already loaded and lacks the key.
    fixture.componentInstance.key.set('bar.unknown');
    await expectText('bar.unknown');
    // The dot splits this name as well, but neither `Lager 0` nor the whole has an owner, so no
    // file is asked for.
    fixture.componentInstance.key.set('Lager 0.5 l');
    await expectText('Lager 0.5 l');
  });
});
