/*
 * Runs the tiles against a real store and a mocked server, and compares the text that ends up on
 * the page. A shared start puts settings, language and user into the store before the component
 * exists; the tests then answer its requests one after another and read the page in between. The
 * order matters, as the counts are requested after the tiles have arrived.
 */
import { TestBed } from '@angular/core/testing';
import type { DistributorTileType } from '#app/api/cms/types';
import { UserType } from '#app/api/security/types';
import { authUserLoginSuccess } from '#app/core/auth-state/actions';
import { settingsFetched, settingsLanguageChange, settingsStoreFetched } from '#app/core/settings/actions';
import { settingsWith } from '../../../testing/settings-with';
import { startStore } from '../../../testing/store-test-bed';
import { PortalTiles } from './portal-tiles';

const cms = '/storefrontapi/kav/cms/distributor';

/**
 * The language must be set before the component is created, since `HomeContents` requests no tiles
 * without a language code.
 */
async function start() {
  const { http, store } = startStore();
  const speak = (code: string) =>
    store.dispatch(settingsLanguageChange({ code, name: code, isRightToLeft: false }));
  store.dispatch(settingsFetched(settingsWith('ConfirmedOrdersPageForDistributor')));
  speak('en-US');
  store.dispatch(settingsStoreFetched([{ id: '', settings: { showNewOrdersOnDistributorPortal: false } }]));
  store.dispatch(
    authUserLoginSuccess({ user: { userType: UserType.Distributor } as never, homePageUrl: '/' }),
  );
  const fixture = TestBed.createComponent(PortalTiles);
  const page: HTMLElement = fixture.nativeElement;
  /** Each tile with its figure, or what stands in its place. */
  const shown = async () => {
    // Lets the answer just flushed reach the page before it is read.
    await fixture.whenStable();
    return [...page.querySelectorAll('a')].map((tile) => {
      // The arrow icon stands for no figure to show, the dots for counts still on their way.
      const sign = tile.querySelector('kav-icon') ? '>' : '...';
      return `${tile.querySelector('b')?.textContent} ${tile.querySelector('.count')?.textContent ?? sign}`;
    });
  };
  // Czech has a single tile whatever is passed in, so a change of language is visible in the
  // result.
  const sets = (...types: (DistributorTileType | 'Weather')[]) => [
    { language: 'cs-CZ', tiles: [{ type: 'PendingOrders', title: 'Čekající' }] },
    { language: 'en-US', tiles: types.map((type) => ({ type, title: type })) },
  ];
  return { fixture, http, page, sets, shown, speak };
}

it('counts what waits behind each tile, in each language anew', async () => {
  const { http, sets, shown, speak } = await start();
  // `NewOrders` and `Weather` are sent, yet neither may appear.
  const tiles = sets('NewOrders', 'PendingOrders', 'ConfirmedOrders', 'ProductsCatalog', 'Weather');
  http.expectOne(`${cms}/home-page-tiles`).flush(tiles);
  expect(await shown()).toEqual(['PendingOrders ...', 'ConfirmedOrders ...', 'ProductsCatalog >']);
  // A zero is a figure and must be shown, a count left out turns into the arrow, and the 7 of the
  // catalogue is ignored.
  http.expectOne(`${cms}/tiles-info`).flush({ PendingOrders: 0, ProductsCatalog: 7 });
  expect(await shown()).toEqual(['PendingOrders 0', 'ConfirmedOrders >', 'ProductsCatalog >']);

  speak('cs-CZ');
  http.expectOne(`${cms}/home-page-tiles`).flush(tiles);
  // Failed first counts become an empty set, so the tile ends with the arrow and does not wait for
  // ever.
  http.expectOne(`${cms}/tiles-info`).flush(null, { status: 500, statusText: 'Broken' });
  expect(await shown()).toEqual(['Čekající >']);
});

it('offers another try when the tiles do not arrive', async () => {
  const { http, page, sets, shown } = await start();
  http.expectOne(`${cms}/home-page-tiles`).flush(null, { status: 500, statusText: 'Broken' });
  await shown();
  page.querySelector<HTMLElement>('kav-failed-load button')?.click();
  http.expectOne(`${cms}/home-page-tiles`).flush(sets('PendingOrders'));
  // The dots show that the new try has gone on to ask for the counts, which are left unanswered
  // here.
  expect(await shown()).toEqual(['PendingOrders ...']);
});
