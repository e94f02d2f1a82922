/*
 * Drives the remark fields through the DOM and compares what they show with what OrderRemarks
 * would send. The tests of RemarksForm share `show`, which fills the store before it creates the
 * component; the last test sets up FoldedRemarks itself. Typing means setting the value, firing an
 * input event and waiting for the fixture, because the text goes through the store and back before
 * the result can be read.
 */
import { TestBed } from '@angular/core/testing';
import type { CurrentUser } from '#app/api/security/types';
import { cartRemarksEdit } from '#app/cart/index';
import { authUserEdit } from '#app/core/auth-state/actions';
import { FeatureName } from '#app/core/config/feature-name';
import {
  type ConfigurationName,
  OPCO_CONFIGURATION,
  opcoConfiguration,
} from '#app/core/config/opco-configuration';
import { settingsFetched, settingsStoreFetched } from '#app/core/settings/actions';
import { settingsWith } from '../../../testing/settings-with';
import { startStore } from '../../../testing/store-test-bed';
import { FoldedRemarks } from './folded-remarks';
import { OrderRemarks } from './order-remarks';
import { RemarksForm } from './remarks-form';

describe('RemarksForm', () => {
  // Two lengths share one prefix, so 9 and 10 digits both pass while five digits are wrong.
  const settings = {
    ...settingsWith(FeatureName.ShowReceiverPhoneNumberAtCheckOutPage),
    phoneNumberFormats: ['+84|9', '+84|10'],
  };
  // The two sources hold different numbers, so the proposal shows which of them a country uses: CZ
  // takes the user's own phone, VN that of the outlet.
  const user = {
    phones: ['+84777300400'],
    contact: { outlet: { addresses: [{ phone: '0901234567' }] } },
  } as CurrentUser;

  // Settings go in before the component is created, because RemarksForm reads the phone feature
  // once, in a field; later it would find no phone input.
  async function show(currentConfigurationName: ConfigurationName) {
    const { store } = startStore({
      provide: OPCO_CONFIGURATION,
      useValue: { ...opcoConfiguration, currentConfigurationName },
    });
    store.dispatch(settingsFetched(settings));
    store.dispatch(authUserEdit(user));
    const fixture = TestBed.createComponent(RemarksForm);
    await fixture.whenStable();
    const [phone] = (fixture.nativeElement as HTMLElement).querySelectorAll('input');
    if (!phone) throw new Error('There is no field for the phone');
    const type = async (value: string) => {
      phone.value = value;
      phone.dispatchEvent(new Event('input'));
      await fixture.whenStable();
    };
    return { phone, type, store };
  }
  const sent = () => TestBed.inject(OrderRemarks).toSend().receiverPhoneNumber;

  it.each([
    ['CZ', '777300400', '+84777300400'],
    ['VN', '0901234567', '+84901234567'],
  ] as const)('proposes a phone in %s', async (country, shown, expected) => {
    const { phone } = await show(country);
    expect([phone.value, sent()]).toEqual([shown, expected]);
  });

  // In the first case the prefix +84 is cut, which leaves "0901 234 567"; sending drops the spaces
  // and the leading 0. The last number begins with 084 but is a whole local number, so nothing may
  // be cut from its front.
  it.each([
    ['an earlier release has kept', '+840901 234 567', '0901 234 567', '+84901234567'],
    ['comes back with its order', '+84901234567', '901234567', '+84901234567'],
    ['begins like the prefix', '0841234567', '0841234567', '+84841234567'],
  ])('shows and sends the phone that %s', async (_, value, shown, expected) => {
    const { phone, store } = await show('VN');
    store.dispatch(cartRemarksEdit({ field: 'receiverPhoneNumber', value }));
    await vi.waitFor(() => expect([phone.value, sent()]).toEqual([shown, expected]));
  });

  it('keeps the typed phone when settings arrive, and says when it is wrong', async () => {
    const { phone, store, type } = await show('VN');
    await type('911222333');
    // The copy is a new object with equal content, so the store passes it on as a change. A
    // proposal made again at this point would overwrite 911222333.
    store.dispatch(settingsFetched({ ...settings }));
    await type('91122');
    const { isPhoneWrong } = TestBed.inject(OrderRemarks);
    expect([phone.value, isPhoneWrong()]).toEqual(['91122', true]);
    await type('');
    expect([phone.value, sent(), isPhoneWrong()]).toEqual(['', '', false]);
  });
});

it('stays open while a missing number is typed, and lets it be changed where comments are hidden', async () => {
  const { store } = startStore();
  const settings = { purchaseOrderNumberRequired: true, hideCommentOnCheckoutPage: true };
  store.dispatch(settingsStoreFetched([{ id: '', settings }]));
  const fixture = TestBed.createComponent(FoldedRemarks);
  await fixture.whenStable();
  const remarks = fixture.nativeElement as HTMLElement;
  const field = () => remarks.querySelector('input');
  // The field is looked up anew for each text. After "P" the number is no longer missing, and if
  // the form folded then, the later letters would find no input and "PO-77" would not arrive.
  for (const text of ['P', 'PO', 'PO-77']) {
    const number = field();
    if (number) number.value = text;
    number?.dispatchEvent(new Event('input'));
    await fixture.whenStable();
  }
  expect(TestBed.inject(OrderRemarks).toSend().purchaseOrderNumber).toBe('PO-77');
  const press = async () => {
    remarks.querySelector('button')?.click();
    await fixture.whenStable();
  };
  await press();
  expect([field(), remarks.textContent]).toEqual([null, expect.stringContaining('PO-77')]);
  await press();
  expect(field()?.value).toBe('PO-77');
});
