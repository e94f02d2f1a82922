import { inject } from '@angular/core';
import { Store } from '@ngrx/store';
import { distinctUntilChanged, filter, map, switchMap } from 'rxjs';
import { writtenLanguage } from '#app/core/language/written-languages';
import { selectCurrentLanguageCode } from '#app/core/settings/selectors';

const folder = './assets/localizations/';

/**
 * The background worker keeps what passes through it. So all texts of the chosen language pass once, and are there
 * without a network; other languages are not fetched.
 */
export function keepTexts(): void {
  inject(Store)
    .select(selectCurrentLanguageCode)
    .pipe(
      filter((code) => !!code),
      map((code) => writtenLanguage(code ?? '')),
      distinctUntilChanged(),
      switchMap(async (language) => {
        await workerListens();
        await Promise.all((await filesOf(language)).map(keep));
      }),
    )
    // What fails comes with its page, or at the next start.
    .subscribe({ error: (error: unknown) => console.warn('The texts are not kept for offline use', error) });
}

/** On the first visit it takes over while the page is open already. */
async function workerListens(): Promise<void> {
  const { serviceWorker } = navigator;
  if (serviceWorker.controller) return;
  await new Promise((resolve) => serviceWorker.addEventListener('controllerchange', resolve, { once: true }));
}

async function filesOf(language: string): Promise<string[]> {
  // Written by the build.
  const names = (await (await fetch(`${folder}files.json`)).json()) as string[];
  return [`${folder}${language}.json`, ...names.map((name) => `${folder}${language}/${name}.json`)];
}

async function keep(file: string): Promise<void> {
  if (!(await caches.match(file))) await fetch(file);
}
