import { TestBed } from '@angular/core/testing';
import { Router } from '@angular/router';
import type { ProductRecord, UnitOfMeasure } from '#app/api/catalog/types';
import {
  type ConfigurationName,
  OPCO_CONFIGURATION,
  opcoConfiguration,
} from '#app/core/config/opco-configuration';
import { startStore } from '../../../../testing/store-test-bed';
import { ProductUnits } from './product-units';

const unit = (packageType: string, more: Partial<UnitOfMeasure> = {}) =>
  ({ id: packageType, packageType, quantity: 0, ...more }) as UnitOfMeasure;
const product = (more: Partial<ProductRecord>) => ({ id: 'p-1', quantity: 0, ...more }) as ProductRecord;

function startIn(currentConfigurationName: ConfigurationName): ProductUnits {
  const configuration = { ...opcoConfiguration, currentConfigurationName };
  startStore({ provide: OPCO_CONFIGURATION, useValue: configuration });
  return TestBed.inject(ProductUnits);
}

it.each<[ConfigurationName, string, Partial<ProductRecord>, string | undefined]>([
  ['CZ', 'its own package', { packageType: 'Case', unitsOfMeasure: [unit('Layer'), unit('Case')] }, 'Case'],
  ['CZ', 'no unit when none fits', { packageType: 'Keg', unitsOfMeasure: [unit('Case')] }, undefined],
  ['QEL', 'pieces first', { packagesPerPallet: 40 }, 'Unit'],
  ['QEL', 'what is ordered', { packagesPerPallet: 40, packageTypeQel: 'Pallet' }, 'Pallet'],
  ['IT', 'a truck before a pallet', { packagesPerPallet: 40, packagesPerFTL: 800 }, 'FTL'],
])('in %s a product shows in %s', (configuration, _, more, packageType) => {
  const shown = startIn(configuration).shown(product(more));
  expect(shown.unitCurrent?.packageType).toBe(packageType);
});

it.each([
  [undefined, 'Layer'],
  ['Pallet', 'Pallet'],
])(
  'in the catalogue of IT a product of which %s is ordered shows in the %s',
  (packageTypeQel, packageType) => {
    const units = startIn('IT');
    vi.spyOn(TestBed.inject(Router), 'url', 'get').mockReturnValue('/brands/all');
    const shown = units.shown(product({ packageTypeQel, unitsOfMeasure: [unit('Layer'), unit('Pallet')] }));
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

it('shows what the cart holds of a product, and stays with it when that is taken out', () => {
  const units = startIn('CZ');
  const lager = (crates: number, pallets: number) =>
    product({
      packageType: 'Case',
      unitsOfMeasure: [unit('Case', { quantity: crates }), unit('Pallet', { quantity: pallets })],
    });
  const shown = (crates: number, pallets: number) =>
    units.shown(lager(crates, pallets)).unitCurrent?.packageType;
  expect([shown(0, 0), shown(0, 1), shown(0, 0), shown(2, 1), shown(0, 0)]).toEqual([
    'Case',
    'Pallet',
    'Pallet',
    'Case',
    'Case',
  ]);
});

it.each<[ConfigurationName, number, string, string[]]>([
  ['QEL', 80, 'Pallet', ['Unit', 'Pallet']],
  ['QEL', 60, 'Unit', ['Unit', 'Pallet']],
  ['IT', 80, 'Pallet', ['Pallet']],
  ['IT', 19, 'Unit', ['Unit', 'Pallet']],
])('in %s %d kegs show in the %s', (configuration, quantity, packageType, choices) => {
  const kegs = product({ packagesPerPallet: 40, packageTypeQel: 'Pallet', quantity });
  const shown = startIn(configuration).shown(kegs);
  expect(shown.unitCurrent).toMatchObject({ packageType, quantity });
  expect(shown.unitsOfMeasure?.map((unit) => unit.packageType)).toEqual(choices);
});
