/*
 * Shows how OutletNames chooses the mark for outlets that share a name, from a user put straight
 * into the store.
 */
import { TestBed } from '@angular/core/testing';
import type { CurrentUser, Outlet } from '#app/api/security/types';
import { startStore } from '../../../testing/store-test-bed';
import { authUserEdit } from './actions';
import { OutletNames } from './outlet-names';

const outlet = (outerId: string, name: string, line1?: string, city?: string): Outlet => ({
  id: `out-${outerId}`,
  outerId,
  name,
  addresses: [{ line1, city }],
});

it('adds to a name the first thing that other outlets so called have not', () => {
  // The first Lion shares its street with the third, so it needs the town as well. The second
  // needs only its street: the Bear on the same street has another name and is not compared. The
  // fourth has no address, and the two Foxes share theirs, so these fall back on the number.
  const outlets = [
    outlet('1', 'The Lion', 'Main Street 1', 'Prague'),
    outlet('2', 'The Lion', 'Mill Lane 2', 'Prague'),
    outlet('3', 'The Lion', 'Main Street 1', 'Brno'),
    outlet('4', 'The Lion'),
    outlet('5', 'The Bear', 'Mill Lane 2', 'Prague'),
    outlet('6', 'The Fox', 'Hill 3', 'Prague'),
    outlet('7', 'The Fox', 'Hill 3', 'Prague'),
  ];
  startStore().store.dispatch(authUserEdit({ contact: { outlets } } as CurrentUser));
  const names = TestBed.inject(OutletNames);
  expect(outlets.map(({ id, name }) => names.nameOf(id, name))).toEqual([
    'The Lion, Main Street 1, Prague',
    'The Lion, Mill Lane 2',
    'The Lion, Main Street 1, Brno',
    'The Lion, 4',
    'The Bear',
    'The Fox, 6',
    'The Fox, 7',
  ]);
  // A distributor's customers are no outlets of his own.
  expect(names.nameOf('out-8', 'The Lion')).toBe('The Lion');
});
