import { inject } from '@angular/core';
import { ActivatedRoute } from '@angular/router';

/** The parameters of the present address. Other systems write their names as they like. */
export function lowerCaseQuery(): Partial<Record<string, string>> {
  const { queryParams } = inject(ActivatedRoute).snapshot;
  return Object.fromEntries(Object.entries(queryParams).map(([name, value]) => [name.toLowerCase(), value]));
}
