import type { NameValueOption } from '#app/core/filters/name-value-option';
import { all, type FilterChoice } from './filter-choice';

interface ByStatus {
  statuses?: string[] | null;
}

/**
 * Filters orders by their status. A status has a code for each way that leads to it; those that people read one name for
 * are one entry.
 */
export function statusChoice<Criteria extends ByStatus>(
  title: string,
  anyStatus: string,
  known: readonly NameValueOption[],
  /** How the server is asked for all. */
  none: Criteria['statuses'],
): FilterChoice<Criteria> {
  const nameOf = (code?: string) => known.find(({ value }) => value === code)?.name;
  const entries = known.filter(
    ({ name, value }) => known.find((other) => other.name === name)?.value === value,
  );
  return {
    title,
    items: [{ name: anyStatus, value: all }, ...entries],
    read: ({ statuses }) => entries.find(({ name }) => name === nameOf(statuses?.[0]))?.value ?? all,
    write: (criteria, chosen) => {
      const codes = known.filter(({ name }) => name === nameOf(chosen)).map(({ value }) => value);
      return { ...criteria, statuses: chosen === all ? none : codes };
    },
    isInBar: true,
  };
}
