import { TestBed } from '@angular/core/testing';
import { EMPTY } from 'rxjs';
import { settingsLanguageChange } from '#app/core/settings/actions';
import { settingsReducer } from '#app/core/settings/reducer';
import { startStore } from '../../../testing/store-test-bed';
import { LegalAgreementHub } from './legal-agreement-hub';
import { LegalAgreementService } from './legal-agreement-service';

it('reads a document again for another language, not for the same one once more', () => {
  const { http, store } = startStore(
    { settings: settingsReducer },
    {
      provide: LegalAgreementHub,
      useValue: { termsAndConditionsChanged$: EMPTY, privacyPolicyChanged$: EMPTY },
    },
  );
  TestBed.inject(LegalAgreementService).getTermsAndConditionsForGuest();
  const reads = ['en-US', 'en-US', 'cs-CZ'].map((code) => {
    store.dispatch(settingsLanguageChange({ code, name: code, isRightToLeft: false }));
    return http.match(() => true).map(({ request }) => request.url.split('/').at(-1));
  });
  expect(reads).toEqual([['en-US'], [], ['cs-CZ']]);
});
