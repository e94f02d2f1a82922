/*
 * Checks that a toggle adds an option in front or takes it out, for plain options and for those in
 * labelled groups.
 */
import { toggleFilterOption, toggleGroupFilterOption } from './filter-selection-helpers';

const lager = { name: 'Type', value: 'Lager' };
const ale = { name: 'Type', value: 'Ale' };

// The copy of lager shows that options are compared by name and value, not by identity. In a
// single selection a second press leaves nothing selected.
it.each([
  ['adds an option in front', [lager], ale, '', [ale, lager]],
  ['takes a selected option out', [ale, lager], { ...lager }, '', [ale]],
  ['replaces the others in a single selection', [lager], ale, 'Single Selection', [ale]],
  ['empties a single selection', [lager], lager, 'Single Selection', []],
] as const)('%s', (_, selected, option, mode, result) => {
  expect(toggleFilterOption(selected, option, mode)).toEqual(result);
});

// Both values are "1", so only the group label keeps Size from removing Brand.
it('tells equal values of different groups apart', () => {
  const brand = { groupLabel: 'Brand', value: '1' };
  const size = { groupLabel: 'Size', value: '1' };
  expect(toggleGroupFilterOption([brand], size)).toEqual([size, brand]);
  expect(toggleGroupFilterOption([size, brand], size)).toEqual([brand]);
});
