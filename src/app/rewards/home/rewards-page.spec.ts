/*
 * Renders the rewards page against a real store and checks what a visitor would find there: links,
 * contract warning, tile pictures and the failed state. Settings and user are dispatched before
 * the page is created, the answers about the account after it. The page reads the store through
 * signals, so such late answers show up once the fixture is stable.
 */
import { TestBed } from '@angular/core/testing';
import type { LoyaltyStatement } from '#app/api/loyalty/types';
import type { CurrentUser } from '#app/api/security/types';
import { authUserLoginSuccess } from '#app/core/auth-state/actions';
import { FeatureName } from '#app/core/config/feature-name';
import { settingsFetched } from '#app/core/settings/actions';
import { loyaltyBannersFetched, loyaltyError, loyaltyFetched } from '#app/loyalty/actions';
import { settingsWith } from '../../../testing/settings-with';
import { startStore } from '../../../testing/store-test-bed';
import { RewardsPage } from './rewards-page';

const { GotItIntegration, LoyaltyProgram, LoyaltyProgramBalance } = FeatureName;

describe('the first page of the rewards', () => {
  // LoyaltyProgram is switched on in each case, so a test names just the features it adds. What is
  // in more is spread last and wins over the settings made from the features.
  function open(features: FeatureName[], more: object = {}) {
    const { store } = startStore();
    store.dispatch(settingsFetched({ ...settingsWith(LoyaltyProgram, ...features), ...more }));
    const user = { id: 'u', contact: { outlet: { id: 'o' } } } as CurrentUser;
    store.dispatch(authUserLoginSuccess({ user, homePageUrl: '/' }));
    const fixture = TestBed.createComponent(RewardsPage);
    const element = fixture.nativeElement as HTMLElement;
    // Waits for the page to settle before it reads, so a test that looks at the element itself has
    // to await this first. A tile without a link gives null, as its anchor has no href.
    const links = async () => {
      await fixture.whenStable();
      return [...element.querySelectorAll('.ways a')].map((link) => link.getAttribute('href'));
    };
    return { element, links, store };
  }

  it.each<[string, FeatureName[], object, LoyaltyStatement['contractStatus'], (string | null)[]]>([
    ['to shop and rules', [], {}, 'active', ['/rewards/shop', '/rewards/mechanics']],
    [
      'to all pages',
      [GotItIntegration, LoyaltyProgramBalance],
      {},
      'blocked',
      ['/rewards/voucher', '/rewards/shop', '/rewards/mechanics', '/rewards/history'],
    ],
    [
      'not to vouchers that the country hides',
      [GotItIntegration],
      { hideMyVoucherAndRewardsShop: true },
      'active',
      ['/rewards/shop', '/rewards/mechanics'],
    ],
    ['nowhere after the contract', [], {}, 'cancelled', [null, null]],
  ])('leads %s', async (_, features, more, contractStatus, expected) => {
    const { element, links, store } = open(features, more);
    store.dispatch(loyaltyFetched({ balance: 0, contractStatus }));
    expect(await links()).toEqual(expected);
    const warning = element.querySelector('.alert--warning')?.textContent ?? '';
    // Works in both directions: a blocked account must show status-blocked, while an active one
    // must not show status-active.
    expect(warning.includes(`status-${contractStatus}`)).toBe(contractStatus !== 'active');
  });

  it('shows the pictures of the server as pictures, whatever else their address says', async () => {
    const { element, links, store } = open([]);
    store.dispatch(loyaltyFetched({ balance: 0 }));
    // Closes a url('...') early and goes on with a colour declaration, so the check on the colour
    // below tells whether the whole address stayed inside the one value.
    const imageUrl = "/shop.png'); color: red; --x: url('";
    store.dispatch(loyaltyBannersFetched({ shop: { title: 'New', imageUrl } }));
    await links();
    const picture = element.querySelector<HTMLElement>('.way__picture');
    expect(picture?.style.backgroundImage).toContain('/shop.png');
    expect(picture?.style.color).toBe('');
  });

  it('offers another try when the account did not load', async () => {
    const { element, links, store } = open([]);
    store.dispatch(loyaltyError('error'));
    expect(await links()).toEqual([]);
    expect(element.querySelector('kav-failed-load')).not.toBeNull();
  });
});
