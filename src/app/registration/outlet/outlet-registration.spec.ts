/*
 * Drives the outlet form the way a user does, through its inputs and its button, and reads the
 * result from the page and from the requests it sends. The cases go through open, which fills the
 * store before it creates the component and returns helpers bound to that one page. The helpers
 * that change something wait for the fixture to settle, so a case must await them before it looks.
 * Covered are the choice and order of fields, the judging of addresses and sign-in data, and the
 * bodies posted for two countries.
 */
import { TestBed } from '@angular/core/testing';
import { authUserLoginSuccess } from '#app/core/auth-state/actions';
import type { CurrentUserReply, UserType } from '#app/api/security/types';
import { OPCO_CONFIGURATION, opcoConfiguration } from '#app/core/config/opco-configuration';
import type { ConfigurationName } from '#app/core/config/configuration-names';
import type { AppSettings } from '#app/api/settings/types';
import { settingsFetched } from '#app/core/settings/actions';
import { settingsWith } from '../../../testing/settings-with';
import { startStore } from '../../../testing/store-test-bed';
import { OutletRegistration } from './outlet-registration';

const path = '/storefrontapi/kav/outlet-registration';

describe('OutletRegistration', () => {
  // Without options the visitor is anonymous and the country is CZ. Whatever else is passed lands
  // in the settings and wins over the defaults there.
  async function open(
    names: string[],
    {
      country = 'CZ',
      userType,
      ...more
    }: { country?: ConfigurationName; userType?: UserType } & Partial<AppSettings> = {},
  ) {
    const { store, http } = startStore({
      provide: OPCO_CONFIGURATION,
      useValue: { ...opcoConfiguration, currentConfigurationName: country },
    });
    // Puts the same names into all four lists, so a case need not care which of them the form
    // reads for its user. Dispatched again later, it replaces the lists while the form is open.
    const offer = (offered: string[]) => {
      const lists = [
        'anonymousUserFields',
        'groupAccountFields',
        'salesRepresentativeFields',
        'customerSelfRegistration',
      ];
      const outletRegistrationFields = Object.fromEntries(lists.map((list) => [list, offered]));
      store.dispatch(
        settingsFetched({ ...settingsWith(), outletRegistrationFields, ...more } as AppSettings),
      );
    };
    offer(names);
    if (userType) {
      const user = { id: 'u1', userName: 'ann', userType };
      store.dispatch(authUserLoginSuccess({ user, homePageUrl: '/' } as CurrentUserReply));
    }
    const fixture = TestBed.createComponent(OutletRegistration);
    const page = fixture.nativeElement as HTMLElement;
    await fixture.whenStable();
    // Looks the input up anew on each call, because a changed list of fields may have replaced the
    // element.
    const field = (name: string) => page.querySelector<HTMLInputElement>(`input[name=${name}]`);
    return {
      http,
      page,
      offer: async (offered: string[]) => {
        offer(offered);
        await fixture.whenStable();
      },
      // The names come in document order, which is what lets a case check the order of the fields.
      fields: () => [...page.querySelectorAll<HTMLInputElement>('input[name]')].map(({ name }) => name),
      field,
      // Sets each value and then fires input and blur, as the form hears of neither from an
      // assignment alone. A name that is not on the page throws, so a misspelt field cannot pass
      // unnoticed.
      type: async (values: Record<string, string>) => {
        for (const [name, value] of Object.entries(values)) {
          const input = field(name);
          if (!input) throw new Error(`There is no field ${name}`);
          input.value = value;
          input.dispatchEvent(new Event('input'));
          input.dispatchEvent(new Event('blur'));
        }
        await fixture.whenStable();
      },
      // A page without the button gives undefined here, which counts as not being able to send.
      canSend: () => page.querySelector<HTMLButtonElement>('kav-button button')?.disabled === false,
      send: async () => {
        page.querySelector<HTMLButtonElement>('kav-button button')?.click();
        await fixture.whenStable();
      },
    };
  }

  // The server offers phone before name, yet the name comes first, and Pet is not shown at all. In
  // the second list the phone gives way to Tin while the typed name stays.
  it("asks for what the server names, in the country's order, and keeps what was typed when that changes", async () => {
    const { fields, field, offer, type } = await open(['OutletPhone', 'OutletName', 'Pet']);
    expect(fields()).toEqual(['OutletName', 'OutletPhone']);
    await type({ OutletName: 'Bar Anna' });
    await offer(['Tin', 'OutletName']);
    expect(fields()).toEqual(['OutletName', 'Tin']);
    expect(field('OutletName')?.value).toBe('Bar Anna');
  });

  // An address without a dot after the @ is wrong, whereas a long ending and a trailing space are
  // accepted.
  it.each([
    ['OutletEmail', 'anna@bar', true],
    ['OutletEmail', 'anna@bar.restaurant ', false],
    ['Email', 'anna@bar', true],
  ])('judges the %s %s', async (field, address, isWrong) => {
    const { page, type } = await open([field], { isCustomerSelfRegistrationEnabled: field === 'Email' });
    await type({ [field]: address });
    expect(page.textContent.includes(`patternErrors.${field}`)).toBe(isWrong);
  });

  // With a required length of 8, the first row is too short, the second differs in its last
  // character and the third has two dots in a row in its name. Only the fourth may be sent.
  it.each([
    ['anna', 'a', 'b', false],
    ['anna', 'Fresh beer 7', 'Fresh beer 8', false],
    ['a..b', 'Fresh beer 7', 'Fresh beer 7', false],
    ['anna', 'Fresh beer 7', 'Fresh beer 7', true],
  ])('takes the sign-in %s with %s and %s: %s', async (Username, Password, ConfirmPassword, isRight) => {
    const { canSend, type } = await open(['Username', 'Password', 'ConfirmPassword'], {
      isCustomerSelfRegistrationEnabled: true,
      passwordOptions: { ...settingsWith().passwordOptions, requiredLength: 8 },
    });
    await type({ Username, Password, ConfirmPassword });
    expect(canSend()).toBe(isRight);
  });

  // The Arabic-Indic seven becomes 7 in SemId but stays as typed in the name, and the phone loses
  // its spaces. SemId is sent a second time as OutletExternalId, and acceptTerms is not in the
  // body.
  it('knows an outlet in Nigeria by one number', async () => {
    const names = ['OutletName', 'OutletEmail', 'OutletPhone', 'SemId'];
    const { http, page, send, type } = await open(names, { country: 'NG', userType: 'SalesRepresentative' });
    await type({ OutletName: 'Bar ٧', OutletEmail: 'a@b.ng', OutletPhone: '0803 123 4567', SemId: '٧' });
    await send();
    const { request } = http.expectOne(`${path}/sales-representative`);
    expect(request.body).toEqual({
      OutletName: 'Bar ٧',
      OutletEmail: 'a@b.ng',
      OutletPhone: '08031234567',
      SemId: '7',
      OutletExternalId: '7',
    });
    expect(page.querySelector('kav-back-button')).toBeNull();
  });

  // The checkbox is missing, but the body still says acceptTerms: true, since the request adds it
  // without looking at the control.
  it('asks nobody in Egypt to accept the terms', async () => {
    const { http, page, send, type } = await open(['OutletName'], { country: 'EG' });
    expect(page.querySelector('kav-accept-terms')).toBeNull();
    await type({ OutletName: 'Bar' });
    await send();
    expect(http.expectOne(`${path}/anonymous-user`).request.body).toEqual({
      acceptTerms: true,
      OutletName: 'Bar',
    });
  });
});
