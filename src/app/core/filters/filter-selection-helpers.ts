import type { NameValueOption } from './name-value-option';

export type SelectionMode = 'Single Selection' | '';

/** Takes a selected option out; puts another one in front, or in place of all others in a single selection. */
export function toggleFilterOption<Option extends NameValueOption<unknown>>(
  selected: readonly Option[],
  option: Option,
  mode: SelectionMode = '',
): Option[] {
  const others = selected.filter(({ name, value }) => name !== option.name || value !== option.value);
  if (others.length < selected.length) return others;
  return mode === 'Single Selection' ? [option] : [option, ...selected];
}

export function toggleGroupFilterOption<Option extends { groupLabel: string; value: unknown }>(
  selected: readonly Option[],
  option: Option,
): Option[] {
  const others = selected.filter(
    ({ groupLabel, value }) => groupLabel !== option.groupLabel || value !== option.value,
  );
  return others.length < selected.length ? others : [option, ...selected];
}
