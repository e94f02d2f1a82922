export interface TermOption {
  groupLabel: string;
  value: string;
}

/** Package labels may hold a decimal comma, so what separates groups and values is written as a code inside them. */
const escapeSeparators = (text: string): string =>
  text.replace(/[%,;:]/g, (sign) => (sign === ',' ? '%2C' : encodeURIComponent(sign)));

/** An address from before the codes may hold a lone percent sign. */
function unescapeSeparators(text: string): string {
  return text.replace(/%(25|2C|3A|3B)/gi, (code) => decodeURIComponent(code));
}

/** "Package type:Can,Keg;Type:Beer", as the listing's address names its filters. */
export function writeTerms(options: readonly TermOption[]): string {
  const groups = new Map<string, string[]>();
  for (const { groupLabel, value } of options) {
    groups.set(groupLabel, [...(groups.get(groupLabel) ?? []), escapeSeparators(value)]);
  }
  return [...groups].map(([label, values]) => `${escapeSeparators(label)}:${values.join(',')}`).join(';');
}

export function readTerms(text: string | null): (TermOption & { label: string })[] {
  return (text ?? '').split(';').flatMap((group) => {
    const [label, values, ...rest] = group.split(':');
    if (!label || !values || rest.length) return [];
    return values.split(',').map((written) => {
      const value = unescapeSeparators(written);
      return { groupLabel: unescapeSeparators(label), label: value, value };
    });
  });
}
