/*
 * Renders the dialog with a real settings store and compares its text with the support phone
 * switched on and then off.
 */
import { TestBed } from '@angular/core/testing';
import { provideStore, Store } from '@ngrx/store';
import { TranslateService } from '@ngx-translate/core';
import { settingsFetched } from '#app/core/settings/actions';
import { settingsReducer } from '#app/core/settings/reducer';
import { initialSettingsState } from '#app/core/settings/state';
import { OtpTechnicalIssueModal } from './otp-technical-issue';

it('names the phone of the support only where the country wants it', async () => {
  TestBed.configureTestingModule({
    providers: [provideStore({ settings: settingsReducer })],
  });
  // A short text of its own keeps the test independent of the real wording.
  TestBed.inject(TranslateService).setTranslation('en', {
    'shared.modals.otp-technical-issue.text': 'Call {{ phoneNumber }}!',
  });
  const fixture = TestBed.createComponent(OtpTechnicalIssueModal);
  // Each call dispatches the whole settings again with one flag changed, so the same fixture also
  // shows that the text follows the store.
  const textWith = async (displayContactSupportPhone: boolean) => {
    const { data } = initialSettingsState;
    const support = { ...data.support, displayContactSupportPhone, contactSupportPhone: '800' };
    TestBed.inject(Store).dispatch(settingsFetched({ ...data, support }));
    await fixture.whenStable();
    return (fixture.nativeElement as HTMLElement).querySelector('p')?.textContent;
  };
  // The two invisible characters isolate the number as left-to-right text, so its digits keep
  // their order in a right-to-left sentence. Without a number they are left out too, as the next
  // line shows.
  expect(await textWith(true)).toBe('Call \u2066800\u2069!');
  expect(await textWith(false)).toBe('Call !');
});
