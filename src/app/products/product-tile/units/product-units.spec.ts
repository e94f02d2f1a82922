import type { EnvironmentProviders } from '@angular/core';
import { TestBed } from '@angular/core/testing';
import { provideRouter, Router } from '@angular/router';
import { provideRouterStore } from '@ngrx/router-store';
import { type Action, Store } from '@ngrx/store';
import { Subject } from 'rxjs';
import type { Cart } from '#app/api/carts/types';
import type { ProductRecord, UnitOfMeasure } from '#app/api/catalog/types';
import {
  cartAddPendingChanges,
  cartDataUpdated,
  cartFetched,
  type CartItemChange,
  cartOfflineOrdered,
  cartOrdered,
  cartUpdate,
} from '#app/cart/index';
import { authUserLogout } from '#app/core/auth-state/actions';
import {
  type ConfigurationName,
  OPCO_CONFIGURATION,
  opcoConfiguration,
} from '#app/core/config/opco-configuration';
import { routerUrlSelector, RouterUrlSerializer } from '#app/core/router-state/router-state';
import { read, startStore } from '../../../../testing/store-test-bed';
import { ProductUnits } from './product-units';

const unit = (packageType: string, more: Partial<UnitOfMeasure> = {}) =>
  ({ id: packageType, packageType, quantity: 0, ...more }) as UnitOfMeasure;
const product = (more: Partial<ProductRecord>) => ({ id: 'p-1', quantity: 0, ...more }) as ProductRecord;

function startIn(
  currentConfigurationName: ConfigurationName,
  ...providers: EnvironmentProviders[]
): ProductUnits {
  const configuration = { ...opcoConfiguration, currentConfigurationName };
  startStore({ provide: OPCO_CONFIGURATION, useValue: configuration }, ...providers);
  return TestBed.inject(ProductUnits);
}

it.each<[ConfigurationName, string, Partial<ProductRecord>, string | undefined]>([
  ['CZ', 'its own package', { packageType: 'Case', unitsOfMeasure: [unit('Layer'), unit('Case')] }, 'Case'],
  ['CZ', 'no unit when none fits', { packageType: 'Keg', unitsOfMeasure: [unit('Case')] }, undefined],
  ['QEL', 'pieces first', { packagesPerPallet: 40 }, 'Unit'],
  ['QEL', 'what is ordered', { packagesPerPallet: 40, packageTypeQel: 'Pallet' }, 'Pallet'],
  ['IT', 'a pallet', { packagesPerPallet: 40 }, 'Pallet'],
  ['IT', 'a truck before a pallet', { packagesPerPallet: 40, packagesPerFTL: 800 }, 'FTL'],
])('in %s a product shows in %s', (configuration, _, more, packageType) => {
  const shown = startIn(configuration).shown(product(more));
  expect(shown.unitCurrent?.packageType).toBe(packageType);
});

it.each([
  [undefined, 0, 'Layer'],
  ['Pallet', 0, 'Pallet'],
  // Crates of an earlier order, whose lines don't say what they count.
  [' ', 3, 'Crate'],
])(
  'in the catalogue of IT a product of which %s is ordered, and %i crates, shows in the %s',
  (packageTypeQel, crates, packageType) => {
    const units = startIn('IT');
    vi.spyOn(TestBed.inject(Router), 'url', 'get').mockReturnValue('/brands/all');
    const unitsOfMeasure = [unit('Crate', { quantity: crates }), unit('Layer'), unit('Pallet')];
    const shown = units.shown(product({ packageTypeQel, unitsOfMeasure }));
    expect(shown.unitCurrent?.packageType).toBe(packageType);
    expect(units.shown(shown)).toBe(shown);
  },
);

it('says in QEL too what a layer is packed in and what deposit it costs', () => {
  const units = startIn('QEL');
  const crate = unit('Crate', { id: 'p-1', packageName: 'Crate of 20', emptiesDeposit: 640 });
  const layer = unit('Layer', { packageName: 'Layer of 8', emptiesDeposit: 5120 });
  const lager = product({ packagesPerPallet: 40, emptiesDeposit: 640, unitsOfMeasure: [crate, layer] });
  units.choose(lager, layer);
  const shown = units.shown(lager);
  expect(shown).toMatchObject({ packageName: 'Layer of 8', emptiesDeposit: 5120, packagesPerPallet: 40 });
  units.choose(lager, crate);
  // The details open with the record that the list shows.
  expect(units.shown(shown)).toMatchObject({ packageName: 'Crate of 20', emptiesDeposit: 640 });
});

it('keeps the load of a copy, though all loads of a product share its id', () => {
  const units = startIn('IT');
  const shown = units.shown(product({ packagesPerPallet: 40, packagesPerFTL: 800 }));
  expect(units.shown({ ...shown }).unitCurrent?.packageType).toBe('FTL');
});

it('follows the quantity of the chosen unit through the answers of the cart', () => {
  const units = startIn('CZ');
  const pallet = unit('Pallet', { catalogName: 'Lager, pallet' });
  const lager = product({ packageType: 'Case', unitsOfMeasure: [unit('Case'), pallet] });
  units.choose(lager, pallet);
  expect(units.shown(lager)).toMatchObject({ name: 'Lager, pallet', unitCurrent: { quantity: 0 } });
  const ordered = { ...lager, unitsOfMeasure: [unit('Case'), { ...pallet, quantity: 1 }] };
  expect(units.shown(ordered).unitCurrent?.quantity).toBe(1);
  // A new object would draw all rows anew.
  expect(units.shown(ordered)).toBe(units.shown(units.shown(ordered)));
});

/** A product of which the cart holds so many. */
const lager = (cases: number, pallets = 0, id = 'lager') => {
  const pallet = unit('Pallet', { quantity: pallets, catalogName: 'Lager, pallet' });
  const unitsOfMeasure = [unit('Case', { id, quantity: cases }), pallet];
  return product({ id, name: 'Lager', packageType: 'Case', unitsOfMeasure });
};
const typeOf = ({ unitCurrent }: ProductRecord) => unitCurrent?.packageType;

describe('a product that is sold in several units', () => {
  it('shows in the usual one that the cart holds, whatever was drawn before', () => {
    const units = startIn('CZ');
    const held = [lager(0), lager(0, 1), lager(0), lager(2, 1), lager(0, 1), lager(3)];
    const types = held.map((record) => typeOf(units.shown(record)));
    expect(types).toEqual(['Case', 'Pallet', 'Case', 'Case', 'Pallet', 'Case']);
  });

  it('stays in that of which the last was taken out, also beside another one in the cart', () => {
    const units = startIn('CZ');
    units.takeOut(units.shown(lager(1, 1)));
    expect(typeOf(units.shown(lager(0, 1)))).toBe('Case');
  });

  it.each([
    ['Case', lager(1), 'Pallet', lager(0, 1)],
    ['Pallet', lager(0, 1), 'Case', lager(3, 1)],
  ])(
    'stays in the %s that was taken out until another unit comes into the cart',
    (type, held, other, after) => {
      const units = startIn('CZ');
      units.takeOut(units.shown(held));
      expect([lager(0), held, after].map((record) => typeOf(units.shown(record)))).toEqual([
        type,
        type,
        other,
      ]);
    },
  );

  it('is not drawn anew for a press that leaves it in its unit', () => {
    const units = startIn('CZ');
    for (const record of [lager(0), lager(1, 1), lager(0, 1)]) {
      const shown = units.shown(record);
      units.takeOut(shown);
      expect(units.shown(record)).toBe(shown);
      expect(units.shown(shown)).toBe(shown);
    }
  });

  it('describes its own package itself, and takes the words of another unit', () => {
    const units = startIn('CZ');
    const words = [lager(1), lager(0, 1)].map((record) => units.shown(record).name);
    expect(words).toEqual(['Lager', 'Lager, pallet']);
  });

  it('shows on a card in what the cart holds, though a pallet was put back in its details', () => {
    const units = startIn('CZ');
    units.choose(lager(3), unit('Pallet'));
    units.takeOut(units.shown(lager(3, 1)));
    expect([false, true].map((isCard) => typeOf(units.shown(lager(3), isCard)))).toEqual(['Pallet', 'Case']);
    // A card knows nothing of the choice, but stays with what was taken out there.
    units.takeOut(units.shown(lager(0, 1), true));
    expect(typeOf(units.shown(lager(0), true))).toBe('Pallet');
    // Until the last of something else is taken out in the details.
    units.choose(lager(0), unit('Case', { id: 'lager' }));
    units.takeOut(units.shown(lager(1)));
    expect(typeOf(units.shown(lager(0), true))).toBe('Case');
  });
});

describe('what belongs to a cart', () => {
  const emptyBuffer = { pending: [], processing: [], changedItems: [] };
  const basket = (more: Partial<Cart> = {}) =>
    ({ id: 'cart-1', outletId: 'o-1', storeId: 's-1', items: [{ id: 'l-1' }], ...more }) as Cart;
  const taken: CartItemChange = { productId: 'lager', quantity: 0 };
  const ordered = { cart: basket(), changesBuffer: emptyBuffer };

  it.each<[string, Action[], string]>([
    ['goes on with an answer of the server', [cartFetched(basket())], 'Pallet'],
    ['ends with another depot', [cartFetched(basket({ storeId: 's-2' }))], 'Case'],
    ['ends with an order', [cartOrdered(ordered)], 'Case'],
    ['ends with an order without the network', [cartOfflineOrdered([])], 'Case'],
    [
      'ends when a colleague empties it, though others fill it',
      [cartDataUpdated(basket({ items: [] })), cartFetched(basket())],
      'Case',
    ],
    [
      'goes on for who takes out the last pallet himself',
      [cartAddPendingChanges({ ...emptyBuffer, pending: [taken] }), cartFetched(basket({ items: [] }))],
      'Pallet',
    ],
    [
      'goes on for who does so without the network',
      [cartUpdate({ ...basket({ items: [] }), served: [] } as Cart)],
      'Pallet',
    ],
  ])('%s', (_, actions, packageType) => {
    const units = startIn('CZ');
    const store = TestBed.inject(Store);
    const ale = lager(0, 0, 'ale');
    const shown = (record: ProductRecord) => typeOf(units.shown(record));
    store.dispatch(cartFetched(basket()));
    units.choose(ale, unit('Pallet'));
    units.takeOut(units.shown(lager(0, 1)));
    expect([shown(lager(0)), shown(ale)]).toEqual(['Pallet', 'Pallet']);
    for (const action of actions) store.dispatch(action);
    expect([shown(lager(0)), shown(ale)]).toEqual([packageType, packageType]);
  });

  it.each<[string, Action[], string]>([
    ['stays when the cart arrives late', [cartFetched(basket())], 'Pallet'],
    ['is nothing to the next user', [authUserLogout(), cartFetched(basket())], 'Case'],
  ])('what was chosen before anybody knew the cart %s', (_, actions, packageType) => {
    const units = startIn('CZ');
    units.choose(lager(0), unit('Pallet'));
    for (const action of actions) TestBed.inject(Store).dispatch(action);
    expect(typeOf(units.shown(lager(0)))).toBe(packageType);
  });

  it('orders a crate from a card, though a pallet was looked at in the details', () => {
    const units = startIn('CZ');
    units.choose(lager(0), unit('Pallet'));
    const packageTypes = [false, true].map((isCard) => typeOf(units.shown(lager(0), isCard)));
    expect(packageTypes).toEqual(['Pallet', 'Case']);
  });

  it('stays with a pallet that was taken out, also in a search, until the next page is there', async () => {
    const loaded = new Subject<boolean>();
    const routes = [
      { path: 'brands/all', children: [] },
      { path: 'home', children: [], canActivate: [() => loaded] },
    ];
    const units = startIn(
      'CZ',
      provideRouter(routes),
      provideRouterStore({ serializer: RouterUrlSerializer }),
    );
    const router = TestBed.inject(Router);
    const types: (string | undefined)[] = [];
    const look = () => types.push(typeOf(units.shown(lager(0))));
    await router.navigateByUrl('/brands/all');
    TestBed.inject(Store).dispatch(cartFetched(basket()));
    units.takeOut(units.shown(lager(0, 1)));
    await router.navigateByUrl('/brands/all?search=ale');
    look();
    const left = router.navigateByUrl('/home');
    await vi.waitFor(() => expect(read(routerUrlSelector)).toBe('/home'));
    look();
    loaded.next(true);
    loaded.complete();
    await left;
    look();
    expect(types).toEqual(['Pallet', 'Pallet', 'Case']);
  });
});

it.each<[ConfigurationName, number, string, string[]]>([
  ['QEL', 80, 'Pallet', ['Unit', 'Pallet']],
  ['QEL', 60, 'Unit', ['Unit', 'Pallet']],
  ['IT', 80, 'Pallet', ['Pallet']],
  ['IT', 19, 'Unit', ['Unit', 'Pallet']],
])('in %s %d kegs show in the %s', (configuration, quantity, packageType, choices) => {
  const kegs = product({ packagesPerPallet: 40, packageTypeQel: 'Pallet', quantity });
  const units = startIn(configuration);
  const shown = units.shown(kegs);
  expect(shown.unitCurrent).toMatchObject({ packageType, quantity });
  expect(shown.unitsOfMeasure?.map((unit) => unit.packageType)).toEqual(choices);
  units.takeOut(shown);
  // The next one after the last is no pallet either.
  const { unitCurrent } = units.shown({ ...kegs, quantity: 0 });
  expect(unitCurrent).toMatchObject({ packageType, quantity: 0 });
});

it('goes on counting kegs where they have become a pallet', () => {
  const kegs = product({ packagesPerPallet: 40, packageTypeQel: 'Unit', quantity: 40 });
  expect(startIn('IT').shown(kegs).unitCurrent).toMatchObject({ packageType: 'Unit', quantity: 40 });
});

it('offers single kegs beside the pallet that was chosen, as long as they make no whole one', () => {
  const units = startIn('IT');
  const kegs = (quantity: number) => product({ packagesPerPallet: 40, packageTypeQel: 'Unit', quantity });
  units.choose(kegs(2), unit('Pallet'));
  const offered = [2, 40].map((quantity) => {
    const shown = units.shown(kegs(quantity));
    return [typeOf(shown), shown.unitsOfMeasure?.map(({ packageType }) => packageType)];
  });
  expect(offered).toEqual([
    ['Pallet', ['Unit', 'Pallet']],
    ['Pallet', ['Pallet']],
  ]);
  units.choose(kegs(2), unit('Unit'));
  expect(typeOf(units.shown(kegs(2)))).toBe('Unit');
});

it('shows a keg in its load, though its row in a ready order was counted in single ones', () => {
  const units = startIn('IT');
  units.shown(product({ packagesPerPallet: 40, quantity: 1 }));
  expect(typeOf(units.shown(product({ packagesPerPallet: 40 })))).toBe('Pallet');
});
