import { provideHttpClient } from '@angular/common/http';
import { HttpTestingController, provideHttpClientTesting } from '@angular/common/http/testing';
import { ApplicationInitStatus, ApplicationRef, provideAppInitializer } from '@angular/core';
import { TestBed } from '@angular/core/testing';
import { provideEffects } from '@ngrx/effects';
import { provideStore } from '@ngrx/store';
import { authReducer } from '#app/core/auth-state/reducer';
import { SettingsEffects } from '#app/core/settings/effects';
import { settingsReducer } from '#app/core/settings/reducer';
import { startClient } from './start-client';

const settingsPath = '/storefrontapi/kav/settings';

describe('start of the client', () => {
  afterEach(() => vi.useRealTimers());

  it('says that the settings do not arrive, without any text of the server, and tries again', async () => {
    vi.useFakeTimers();
    localStorage.setItem('current-language', 'cs-CZ');
    document.body.innerHTML = '<kav-load-failure></kav-load-failure>';
    TestBed.configureTestingModule({
      providers: [
        provideHttpClient(),
        provideHttpClientTesting(),
        provideStore({ auth: authReducer, settings: settingsReducer }),
        provideEffects(SettingsEffects),
        provideAppInitializer(startClient),
      ],
    });
    const { donePromise } = TestBed.inject(ApplicationInitStatus);
    const http = TestBed.inject(HttpTestingController);
    const screen = () => {
      TestBed.inject(ApplicationRef).tick();
      return document.body.textContent.trim();
    };
    for (let attempt = 0; attempt < 4; attempt++) {
      expect(screen()).toBe('');
      http.expectOne(settingsPath).error(new ProgressEvent('error'));
      vi.advanceTimersByTime(2000);
    }
    expect(screen()).toContain('Server neodpovídá');

    document.querySelector('button')?.click();
    expect(screen()).toBe('');
    http.expectOne(settingsPath).flush({ features: [], availableLanguages: [] });
    await donePromise;
  });
});
