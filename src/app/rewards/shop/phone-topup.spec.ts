/*
 * Checks first how phone numbers are turned into the form dialled at home, then how the top-up
 * form behaves for different products and kept phones. For the form, show fills the store with
 * carriers and a user, creates the component, gives it the product and waits until it is drawn. It
 * returns the button, the element and a spy on what the form sends.
 */
import { TestBed } from '@angular/core/testing';
import type { RewardProduct } from '#app/api/loyalty/types';
import type { CurrentUser } from '#app/api/security/types';
import { authUserLoginSuccess } from '#app/core/auth-state/actions';
import { settingsFetched } from '#app/core/settings/actions';
import { settingsWith } from '../../../testing/settings-with';
import { startStore } from '../../../testing/store-test-bed';
import { toLocalPhone } from './local-phone';
import { PhoneTopup } from './phone-topup';

// With +84, 84, 084 or a further 0 in front, nine digits remain and get a single 0: +84912345678
// becomes 0912345678. In 0841234567 only seven digits follow 084, so it is taken as local already,
// and a number of another country comes back unchanged.
it.each([
  ['+840912345678', '0912345678'],
  ['+84912345678', '0912345678'],
  ['0840912345678', '0912345678'],
  ['084912345678', '0912345678'],
  ['840912345678', '0912345678'],
  ['84912345678', '0912345678'],
  ['0912 345 678', '0912345678'],
  ['0841234567', '0841234567'],
  ['+420777123456', '+420777123456'],
])('dials %s as %s', (phone, local) => expect(toLocalPhone(phone)).toBe(local));

describe('the form of a top-up', () => {
  async function show(product: Partial<RewardProduct>, phones: string[]) {
    const { store } = startStore();
    store.dispatch(settingsFetched({ ...settingsWith(), topupCarriers: ['C1|One', 'C2|'] }));
    const user = { id: 'u', phones } as CurrentUser;
    store.dispatch(authUserLoginSuccess({ user, homePageUrl: '/' }));
    const fixture = TestBed.createComponent(PhoneTopup);
    fixture.componentRef.setInput('product', product);
    await fixture.whenStable();
    const form: HTMLElement = fixture.nativeElement;
    const sent = vi.fn();
    // Listens before any click, so the spy catches whatever the form sends.
    fixture.componentInstance.buttonTopUp.subscribe(sent);
    const button = form.querySelector<HTMLButtonElement>('kav-button button');
    return { button, form, sent };
  }

  // The expected values are the number of inputs, the number of selects, whether the button is
  // disabled and whether the length error shows. For example, +8491234567 has eight digits behind
  // the prefix instead of nine, so the button is disabled and the error shows, whereas a missing
  // number disables it without an error.
  it.each([
    ['asks for the provider', 'Topup', false, ['+84912345678'], [1, 1, true, false]],
    ['knows the phone of a voucher', 'Voucher', true, ['84912345678'], [1, 0, false, false]],
    ['says that a kept number is too short', 'Voucher', true, ['+8491234567'], [1, 0, true, true]],
    ['begins without a word where none is kept', 'Voucher', true, [], [1, 0, true, false]],
    ['needs no phone for other vouchers', 'Voucher', false, [], [0, 0, false, false]],
  ])('%s', async (_, externalProductType, isRequiredAuthentication, phones, expected) => {
    const { button, form } = await show({ externalProductType, isRequiredAuthentication }, phones);
    const [inputs, selects] = ['kav-input', 'kav-select'].map((name) => form.querySelectorAll(name).length);
    const hasError = form.textContent.includes('phone-number-error-length');
    expect([inputs, selects, button?.disabled, hasError]).toEqual(expected);
  });

  it('hands on the number of a voucher as people dial it', async () => {
    const voucher = { externalProductType: 'Voucher', isRequiredAuthentication: true };
    const { button, sent } = await show(voucher, ['+84912345678']);
    button?.click();
    // The form of a voucher has no select for the provider, so the carrier stays undefined.
    expect(sent).toHaveBeenCalledWith({ phoneNumber: '0912345678', carrier: undefined });
  });
});
