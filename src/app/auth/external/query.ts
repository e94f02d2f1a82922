import { inject } from '@angular/core';
import { ActivatedRoute, Params } from '@angular/router';

/** The parameters of the present address. Other systems write their names as they like. */
export const lowerCaseQuery = () => withLowerCaseNames(inject(ActivatedRoute).snapshot.queryParams);

export const withLowerCaseNames = (query: Params): Partial<Record<string, string>> =>
  Object.fromEntries(Object.entries(query).map(([name, value]) => [name.toLowerCase(), value]));
