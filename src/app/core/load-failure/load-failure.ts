import { Component, computed, inject } from '@angular/core';
import { StorageKey } from '#app/core/config/storage-key';
import type { WrittenLanguage } from '#app/core/language/written-languages';
import { LoadFailureService } from './load-failure-service';
import { loadFailureTexts } from './load-failure-texts';

/** False in a build, which leaves out what only others need. */
declare const ngDevMode: boolean;

/** A build has written them into the page, which needs them also where no code has come. */
function textsInPage(): typeof loadFailureTexts {
  const written = document.getElementById('failed-start-texts')?.textContent ?? '';
  return (JSON.parse(written) as { texts: typeof loadFailureTexts }).texts;
}

/**
 * Stands beside the root component and can speak before there is one, so it brings its own texts:
 * neither settings nor translations may have arrived.
 */
@Component({
  selector: 'kav-load-failure',
  template: `
    @if (loadFailure.hasFailed()) {
      <section
        class="error-state"
        role="alert"
        [attr.lang]="language()"
        [dir]="language() === 'ar' ? 'rtl' : 'ltr'"
      >
        <img class="load-failure__logo" alt="Brevanto" src="/assets/static/images/brevanto-wordmark.svg" />
        <span class="error-state__icon" aria-hidden="true">!</span>
        @if (loadFailure.isServerLost()) {
          <h2 class="error-state__title">{{ texts().title }}</h2>
          <p class="error-state__text">{{ texts().text }}</p>
        } @else {
          <h2 class="error-state__title">{{ texts().failing }}</h2>
        }
        <div class="error-state__action">
          <button
            class="button button--common button--rounded"
            type="button"
            (click)="loadFailure.tryAgain()"
          >
            {{ texts().button }}
          </button>
          @if (loadFailure.canWorkOffline()) {
            <button
              class="button button--bordered button--rounded"
              type="button"
              (click)="loadFailure.workOffline()"
            >
              {{ texts().offline }}
            </button>
          }
        </div>
      </section>
    }
  `,
  // In sight also of those who have scrolled down.
  styles: `
    :host {
      position: sticky;
      inset-block-start: 0;
      z-index: var(--layer-loader);
      display: block;
      background: var(--color-ground);
    }
    .error-state__icon {
      font-size: var(--text-2xl);
      font-weight: var(--weight-heavy);
    }
    .error-state__action {
      display: flex;
      flex-wrap: wrap;
      justify-content: center;
      gap: var(--space-3);
    }
  `,
})
export class LoadFailure {
  protected readonly loadFailure = inject(LoadFailureService);

  private readonly known = ngDevMode ? loadFailureTexts : textsInPage();

  protected readonly language = computed(() => {
    const code = this.loadFailure.hasFailed() && localStorage.getItem(StorageKey.currentLanguage);
    const [language = ''] = (code || navigator.language).split('-');
    return language in this.known ? (language as WrittenLanguage) : 'en';
  });
  protected readonly texts = computed(() => this.known[this.language()]);
}
