import type { CategoryChoice, FilterOption } from './types';

export type Option = FilterOption | CategoryChoice;

/** The same choice comes in a new record with every result. */
export function keyOf(option: Option): string {
  if ('id' in option) return option.id;
  if ('code' in option) return option.code;
  return 'value' in option ? option.value : `${option.lower}-${option.upper}`;
}

export const isChosen = (chosen: readonly Option[], option: Option): boolean =>
  chosen.some((other) => keyOf(other) === keyOf(option));

export const toggleOption = <Choice extends Option>(
  chosen: readonly Choice[],
  option: Choice,
): readonly Choice[] =>
  isChosen(chosen, option) ? chosen.filter((other) => keyOf(other) !== keyOf(option)) : [...chosen, option];
