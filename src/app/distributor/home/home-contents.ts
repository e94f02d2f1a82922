import { inject, Service } from '@angular/core';
import { Store } from '@ngrx/store';
import { catchError, EMPTY, map, merge, Observable, of, startWith, switchMap } from 'rxjs';
import { ApiCmsService } from '#app/api/cms/client';
import type { DistributorHomePageTile, TileItemCounts } from '#app/api/cms/types';
import { KavApiDistributorsService } from '#app/api/distributor/client';
import type { CarouselBanner } from '#app/api/marketing/types';
import { inLanguage } from '#app/core/language/in-language';
import { selectCurrentLanguageCode } from '#app/core/settings/selectors';

interface PortalTiles {
  /** Null when they did not arrive. */
  tiles: readonly DistributorHomePageTile[] | null;
  /** Null while they are on their way. */
  counts: TileItemCounts | null;
}

/** Reads what the brewer has put on the first page of the portal. */
@Service()
export class HomeContents {
  private readonly apiCmsService = inject(ApiCmsService);
  private readonly distributorsApi = inject(KavApiDistributorsService);
  private readonly languageCode = inject(Store).select(selectCurrentLanguageCode);

  banners(): Observable<readonly CarouselBanner[]> {
    return this.distributorsApi.getDistributorCarouselBanners().pipe(catchError(() => of([])));
  }

  /** Anew for each language. `renewals` asks for the counts once more. */
  tiles(renewals: Observable<unknown>): Observable<PortalTiles> {
    return this.languageCode.pipe(switchMap((code) => (code ? this.tilesIn(code, renewals) : [])));
  }

  private tilesIn(code: string, renewals: Observable<unknown>): Observable<PortalTiles> {
    return this.apiCmsService.getDistributorHomePageTiles().pipe(
      map((sets) => inLanguage(sets, code)?.tiles ?? []),
      switchMap((tiles) => this.counts(renewals).pipe(map((counts) => ({ tiles, counts })))),
      catchError(() => of({ tiles: null, counts: null })),
    );
  }

  private counts(renewals: Observable<unknown>): Observable<TileItemCounts | null> {
    const counts = this.apiCmsService.getTotalItemsCountByTileTypes();
    const first = counts.pipe(
      catchError(() => of({})),
      startWith(null),
    );
    // Nobody has asked for these, so a failure leaves the counts that stand.
    return merge(first, renewals.pipe(switchMap(() => counts.pipe(catchError(() => EMPTY)))));
  }
}
