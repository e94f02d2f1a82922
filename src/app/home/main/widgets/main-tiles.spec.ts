/*
 * Clicks a single tile under given circumstances and checks where it leads. `follow` sets up the
 * store, the services and the storage, renders `MainTiles` and turns what happened into one
 * string, so that the table can compare addresses, modal ids and dialogs alike. Each case also
 * checks whether the target was put aside for after the choice of a depot.
 */
import { TestBed } from '@angular/core/testing';
import { Router } from '@angular/router';
import { provideMockActions } from '@ngrx/effects/testing';
import { provideMockStore } from '@ngrx/store/testing';
import { EMPTY, of } from 'rxjs';
import { HomePageWidgetType } from '#app/api/cms/types';
import { initialAuthState } from '#app/core/auth-state/state';
import {
  type ConfigurationName,
  OPCO_CONFIGURATION,
  opcoConfiguration,
} from '#app/core/config/opco-configuration';
import { initialSettingsState } from '#app/core/settings/state';
import { LoyaltyService } from '#app/loyalty/index';
import { ModalService } from '#app/ui/modals/modal-service';
import { TileRules } from '../../tile-rules';
import { MainTiles } from './main-tiles';

/**
 * What a case leaves out falls back to the defaults in `follow`: CZ, no features, online, nothing
 * ordered. Loyalty is disabled for the outlet throughout, so the country, the features and the
 * target decide about the rewards dialog.
 */
interface Circumstances {
  country?: ConfigurationName;
  features?: string[];
  isOnline?: boolean;
  hasOrdered?: boolean;
}

/** Where a click on a tile leads: an address, or a dialog. */
async function follow(target: string, circumstances: Circumstances): Promise<string> {
  const { country = 'CZ', features = [], isOnline = true, hasOrdered = false } = circumstances;
  const toggleModal = vi.fn();
  // `MainTiles` wants both a chosen depot and items in the cart before it goes straight to
  // products, so one flag sets the two together. The storage is filled before any service is
  // created.
  if (hasOrdered) localStorage.setItem('fulfillment_center', '{"id":"ffc-1"}');
  const items = hasOrdered ? [{ productId: 'a', quantity: 1 }] : [];
  TestBed.configureTestingModule({
    providers: [
      provideMockActions(EMPTY),
      provideMockStore({
        initialState: {
          auth: { ...initialAuthState, data: { user: { contact: { outlet: { isLoyaltyDisabled: true } } } } },
          cart: { data: { cart: { items } }, ticksUnderWay: [] },
          loyalty: { data: {} },
          warehouses: { data: { warehouses: [] } },
          settings: {
            ...initialSettingsState,
            data: {
              ...initialSettingsState.data,
              features: features.map((name) => ({ name, isActive: true })),
              online: isOnline,
            },
          },
        },
      }),
      { provide: LoyaltyService, useValue: { loyaltyBalanceEnable: () => of(false) } },
      { provide: ModalService, useValue: { toggleModal } },
      {
        provide: OPCO_CONFIGURATION,
        useValue: { ...opcoConfiguration, currentConfigurationName: country },
      },
      { provide: TileRules, useValue: { isShown: () => true } },
    ],
  });
  vi.spyOn(console, 'error').mockReturnValue();
  // Stubbed, so no routes are needed and the address can be read from the recorded call.
  const navigateByUrl = vi.spyOn(TestBed.inject(Router), 'navigateByUrl').mockResolvedValue(true);
  const fixture = TestBed.createComponent(MainTiles);
  fixture.componentRef.setInput('widgetData', {
    type: HomePageWidgetType.Tiles,
    tiles: [{ title: 'Tile', targetUrl: target }],
  });
  await fixture.whenStable();
  const page: HTMLElement = fixture.nativeElement;
  page.querySelector('a')?.click();
  await fixture.whenStable();
  // The first call, if there was one; without a call the name is `undefined`, and the chain at the
  // end passes on to the next outcome.
  const [address] = navigateByUrl.mock.calls as [string][];
  const [modal] = toggleModal.mock.calls as [string][];
  // Comes first because such a click calls neither the router nor a modal and would otherwise
  // count as `nowhere`.
  if (page.querySelector('a')?.target === '_blank') return 'a new tab';
  return address?.[0] ?? modal?.[0] ?? (page.querySelector('kav-modal') ? 'coming soon' : 'nowhere');
}

// Some cases differ in one detail to fix a border. In NG `/rewards` announces the rewards while
// `/rewards/shop` is opened, as the path has to match exactly. Offline, `/orders` still opens
// while `/order-templates` ends in a modal. `/promotions` asks for a depot, unless something was
// ordered or a feature makes the question needless.
it.each<[string, Circumstances, string]>([
  ['/Brands/all', {}, '/brands'],
  ['/promotions', {}, '/warehouses'],
  ['/promotions', { hasOrdered: true }, '/promotions'],
  ['/promotions', { features: ['SkipDistributorSelectionAfterSelectedDistributor'] }, '/promotions'],
  ['/promotions', { features: ['StoreIsRequiredForOutlet'] }, '/promotions'],
  ['/rewards', {}, '/rewards'],
  ['/rewards', { isOnline: false }, 'network-unavailable'],
  ['/rewards', { country: 'NG' }, 'coming soon'],
  ['/rewards/shop', { country: 'NG' }, '/rewards/shop'],
  ['/rewards', { country: 'KH', features: ['StoreIsRequiredForOutlet'] }, 'coming soon'],
  ['/order-templates', {}, '/order-templates'],
  ['/order-templates', { isOnline: false }, 'unavailable-in-offline-modal'],
  ['/orders', { isOnline: false }, '/orders'],
  ['https://brands.example/news', {}, 'a new tab'],
])('a tile for %s leads, with %j, to %s', async (target, circumstances, expected) => {
  expect(await follow(target, circumstances)).toBe(expected);
  // These two results mean that the depot is asked for first. The original target then has to wait
  // in the session storage, even where the way leads to `/brands`; in the other cases nothing may
  // be stored.
  const isAskedFirst = ['/brands', '/warehouses'].includes(expected);
  expect(sessionStorage.getItem('ffc_select_redirect_url')).toBe(isAskedFirst ? target : null);
});
