/*
 * Compares filter options by a key instead of by identity, and adds or removes a choice on that
 * basis without changing the given list.
 */
import type { FilterOption } from './types';

/** Every result brings its choices in new records. */
export function keyOf(option: FilterOption): string {
  // The first field present decides; a price range from 10 to 20 gets "10-20".
  if ('id' in option) return option.id;
  if ('code' in option) return option.code;
  return 'value' in option ? option.value : `${option.lower}-${option.upper}`;
}

export const isChosen = (chosen: readonly FilterOption[], option: FilterOption): boolean =>
  chosen.some((other) => keyOf(other) === keyOf(option));

export const toggleOption = <Choice extends FilterOption>(
  chosen: readonly Choice[],
  option: Choice,
): readonly Choice[] =>
  isChosen(chosen, option) ? chosen.filter((other) => keyOf(other) !== keyOf(option)) : [...chosen, option];
