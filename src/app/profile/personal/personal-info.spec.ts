/*
 * Runs PersonalInfo with a store and a fake HTTP backend, in the setup where one button saves both
 * contacts. start() fills the store, opens the component and returns helpers; the tests type,
 * save, answer the requests in the order they leave, and then look at the store. Between an answer
 * and what follows lie promise steps, which is why many expectations sit in vi.waitFor().
 */
import { TestBed } from '@angular/core/testing';
import { type CurrentUser, UserType } from '#app/api/security/types';
import { authUserLoginSuccess } from '#app/core/auth-state/actions';
import { selectAuthUser } from '#app/core/auth-state/selectors';
import { StorageKey } from '#app/core/config/storage-key';
import { FeaturesService } from '#app/core/features/features-service';
import { settingsFetched } from '#app/core/settings/actions';
import { initialSettingsState } from '#app/core/settings/state';
import { read, startStore } from '../../../testing/store-test-bed';
import { PersonalInfo } from './personal-info';

/**
 * Has a second address so that a test can show that it survives a change of the first.
 */
const ann: CurrentUser = {
  id: 'u',
  userName: 'ann',
  userType: UserType.Customer,
  email: 'ann@bar.example',
  emails: ['ann@bar.example', 'bar@bar.example'],
  phones: ['+420777300400'],
};
const done = { succeeded: true, errors: [], errorCodes: [] };

/**
 * The user comes in as a fixed input, so a change in the store does not reach the component here:
 * what it takes for saved stays Ann's data.
 */
async function open() {
  const fixture = TestBed.createComponent(PersonalInfo);
  fixture.componentRef.setInput('isExpanded', true);
  fixture.componentRef.setInput('user', ann);
  await fixture.whenStable();
  return fixture;
}

async function start(phoneNumberFormats: string[]) {
  // Neither code feature is set, so needsCode() is falsy for both contacts and the component
  // unites their saving.
  const features = { ChangeEmailAddress: true, ChangePhoneNumber: true };
  const { http, store } = startStore({ provide: FeaturesService, useValue: features });
  store.dispatch(authUserLoginSuccess({ user: ann, homePageUrl: '/' }));
  store.dispatch(settingsFetched({ ...initialSettingsState.data, phoneNumberFormats }));
  const fixture = await open();
  const element = fixture.nativeElement as HTMLElement;
  // Setting the value alone tells Angular's forms nothing; the input event does.
  const type = async (name: string, value: string) => {
    const field = element.querySelector<HTMLInputElement>(`input[name=${name}]`);
    if (field) field.value = value;
    field?.dispatchEvent(new Event('input', { bubbles: true }));
    await fixture.whenStable();
  };
  // Finds the button by its translation key. Where there is none, nothing is clicked and the next
  // expectOne() fails.
  const save = () => {
    [...element.querySelectorAll('button')]
      .find((one) => one.textContent.includes('contact-info.save'))
      ?.click();
    return fixture.whenStable();
  };
  const expectOne = (path: string) => http.expectOne(({ url }) => url.endsWith(path));
  return { element, fixture, http, type, save, expectOne };
}

describe('PersonalInfo without codes', () => {
  it('saves the address, then the number, and lets all pages know', async () => {
    const { type, save, expectOne, http, fixture, element } = await start(['+420|9']);
    await type('email', 'eva@bar.example');
    await type('phone', '777 123 456');
    await save();
    const email = expectOne('account/email');
    // The number must not leave before the address has been answered.
    http.expectNone(({ url }) => url.endsWith('account/phone'));
    // A refusal is an answer too, so the number still follows.
    email.flush({ succeeded: false, errors: ['<b>Taken</b>'], errorCodes: [] });
    const phone = await vi.waitFor(() => expectOne('account/phone'));
    // With the format `+420|9`, the typed `777 123 456` goes out without blanks and with the
    // prefix in front.
    expect(phone.request.body).toEqual({ newPhoneNumber: '+420777123456' });
    phone.flush(done);
    await fixture.whenStable();
    // The tags show up in textContent only if the server's words were rendered as plain text, not
    // as markup.
    expect(element.querySelector('.error')?.textContent).toContain('<b>Taken</b>');
    // The refused address is not kept: only the number differs from Ann's data.
    await vi.waitFor(() => expect(read(selectAuthUser)).toEqual({ ...ann, phones: ['+420777123456'] }));
  });

  it('sends no number after an address that could not be saved', async () => {
    const { type, save, expectOne, http, fixture } = await start([]);
    await type('email', 'eva@bar.example');
    await type('phone', '+420777123456');
    await save();
    expectOne('account/email').flush(null, { status: 500, statusText: 'Broken' });
    // The server may have saved it all the same.
    (await vi.waitFor(() => expectOne('security/user'))).flush({ user: ann });
    await fixture.whenStable();
    // Lets a full turn of the event loop pass, so that a wrongly sent number would be there for
    // verify() to find.
    await new Promise((done) => setTimeout(done));
    http.verify();
    expect(read(selectAuthUser)).toEqual(ann);
  });

  it('judges only what has changed', async () => {
    const { type, save, expectOne, fixture, http } = await start(['+420|9']);
    // Reads as the saved `+420777300400`, so the field counts as unchanged and saving sends
    // nothing.
    await type('phone', '0777/300 400');
    await save();
    http.verify();
    await type('email', 'eva@bar.example ');
    await save();
    expectOne('account/email').flush(done);
    await fixture.whenStable();
    const emails = ['eva@bar.example', 'bar@bar.example'];
    await vi.waitFor(() =>
      expect(read(selectAuthUser)).toEqual({ ...ann, email: 'eva@bar.example', emails }),
    );
    // The address still counts as changed, because the input keeps the old user. It is not sent
    // again, since one field that is not ready holds back both.
    await type('phone', '123');
    await save();
    http.verify();
  });

  it.each([
    ['goes on with a new address after a session that has ended', () => undefined, 'eva@bar.example'],
    [
      'forgets a new address whose user has left it',
      () => localStorage.setItem(StorageKey.bearerToken, '{}'),
      'ann@bar.example',
    ],
  ])('%s', async (_, leave, shown) => {
    localStorage.setItem(StorageKey.userId, 'u');
    const { fixture, type } = await start([]);
    await type('email', 'eva@bar.example');
    // Must run before destroy(), which is when the component decides whether to keep the draft.
    // With a token the user counts as signed in and the draft is dropped; in the first case it is
    // kept and shown again.
    leave();
    fixture.destroy();
    const again = (await open()).nativeElement as HTMLElement;
    expect(again.querySelector<HTMLInputElement>('input[name=email]')?.value).toBe(shown);
  });
});
