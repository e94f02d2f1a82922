/** The address in its parts, or nothing where it is none. `URL.parse` does the same, but is missing on iOS 17. */
export function readUrl(address: unknown, base?: string): URL | null {
  return typeof address === 'string' && URL.canParse(address, base) ? new URL(address, base) : null;
}
