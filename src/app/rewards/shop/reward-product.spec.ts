/*
 * Checks which buttons a reward tile shows for a given balance, redemption state, stock and set of
 * features, and what its notice button sends. `show` starts a store with the features, creates the
 * tile, sets its inputs and hands back the buttons once rendering has settled. The table compares
 * their texts in order; the last test goes on to press one and reads the request from the HTTP
 * mock.
 */
import { TestBed } from '@angular/core/testing';
import type { RewardProduct } from '#app/api/loyalty/types';
import { FeatureName } from '#app/core/config/feature-name';
import { settingsFetched } from '#app/core/settings/actions';
import { settingsWith } from '../../../testing/settings-with';
import { startStore } from '../../../testing/store-test-bed';
import { RewardCatalog } from './reward-catalog';
import { RewardProductTile } from './reward-product';
import { SavingTarget } from './saving-target';

const {
  BackInStockSubscription,
  BackInStockSubscriptionWithQuantity,
  CustomerPermissions,
  GotItIntegration,
  LoyaltyProductSubscription,
} = FeatureName;
/**
 * A button's text is its translation key here, since the translate pipe gives back the key when it
 * finds no text for it.
 */
const [redeem, details, email, save] = [
  'rewards.reward.redeem-button',
  'rewards.reward-product.see-details',
  'shared.product.email-me-button',
  'shared.product.subscribe',
];

describe('the tile of a reward', () => {
  async function show(inputs: object, product: Partial<RewardProduct>, features: FeatureName[]) {
    const { http, store } = startStore(RewardCatalog, SavingTarget);
    // Has to come before the tile is created: the tile and `SavingTarget` read some features once,
    // in field initialisers, and would miss a later change.
    store.dispatch(settingsFetched(settingsWith(...features)));
    const fixture = TestBed.createComponent(RewardProductTile);
    const record = { id: 'r', name: 'Glasses', isInStock: true, salePrice: 100, ...product };
    // `inputs` is spread last and so overrides the defaults: `{ balance: 99 }` leaves a reward of
    // 100 one point too dear.
    for (const [name, value] of Object.entries({
      balance: 100,
      isActive: true,
      product: record,
      ...inputs,
    })) {
      fixture.componentRef.setInput(name, value);
    }
    await fixture.whenStable();
    const tile: HTMLElement = fixture.nativeElement;
    const buttons = [...tile.querySelectorAll<HTMLButtonElement>('.product__bottom button')];
    return { buttons, http };
  }

  // A row holds the title, the inputs, the changes to the product, the features and the expected
  // buttons. With saving offered, a price of 100 against a balance of 99 gives the save button,
  // while 90 against 90 still gives redeem, as an equal balance is enough.
  it.each<[string, object, Partial<RewardProduct>, FeatureName[], string[]]>([
    ['offers it', {}, {}, [], [redeem, details]],
    ['without details in some countries', {}, {}, [GotItIntegration], [redeem]],
    ['whatever it costs', { balance: 0 }, {}, [], [redeem, details]],
    ['or saving for what is too dear', { balance: 99 }, {}, [LoyaltyProductSubscription], [save, details]],
    ['which nobody does for the rest', {}, {}, [LoyaltyProductSubscription], [redeem, details]],
    [
      'by the list price without another',
      { balance: 99 },
      { salePrice: 0, listPrice: 100 },
      [LoyaltyProductSubscription],
      [save, details],
    ],
    [
      'for less while it is reduced',
      { balance: 90 },
      { salePrice: 90, listPrice: 100 },
      [LoyaltyProductSubscription],
      [redeem, details],
    ],
    ['later when points cannot be spent', { isActive: false }, {}, [], [`${redeem} (off)`]],
    ['later to who may not order', {}, {}, [CustomerPermissions], [`${redeem} (off)`, details]],
    ['on a day that it names', { isActive: false, nextStart: '1 May' }, {}, [], []],
    ['nothing when out of stock', {}, { isInStock: false }, [], [details]],
    ['or a notice then', {}, { isInStock: false }, [BackInStockSubscription], [email, details]],
    ['and none while closed', { isActive: false }, { isInStock: false }, [BackInStockSubscription], []],
  ])('%s', async (_, inputs, product, features, expected) => {
    const { buttons } = await show(inputs, product, features);
    // A disabled button is marked in its text, so one comparison covers order, wording and state.
    expect(
      buttons.map(({ disabled, textContent }) => textContent.trim() + (disabled ? ' (off)' : '')),
    ).toEqual(expected);
  });

  it('sends the notice at one press, also where depots want to know how many products are needed', async () => {
    const features = [BackInStockSubscription, BackInStockSubscriptionWithQuantity];
    const { buttons, http } = await show({}, { isInStock: false }, features);
    // Without a button nothing is pressed, and `expectOne` then fails for want of a request.
    buttons[0]?.click();
    const { request } = http.expectOne(({ url }) => url.endsWith('back-in-stock-subscriptions'));
    expect(request.body).toEqual({ productId: 'r', quantity: 0 });
  });
});
