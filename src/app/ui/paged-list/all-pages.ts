import { EMPTY, expand, type Observable } from 'rxjs';

/** Reads a list to its end, one page after another. */
export const allPages = <Page extends { totalCount?: number | null }>(
  pageSize: number,
  read: (pageNumber: number) => Observable<Page>,
): Observable<Page> =>
  read(1).pipe(
    expand(({ totalCount }, index) => ((totalCount ?? 0) > (index + 1) * pageSize ? read(index + 2) : EMPTY)),
  );
