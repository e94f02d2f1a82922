import { inject, Service } from '@angular/core';
import { Store } from '@ngrx/store';
import { catchError, map, Observable, of, startWith, switchMap } from 'rxjs';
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

  /** Anew for each language. */
  tiles(): Observable<PortalTiles> {
    return this.languageCode.pipe(switchMap((code) => (code ? this.tilesIn(code) : [])));
  }

  private tilesIn(code: string): Observable<PortalTiles> {
    return this.apiCmsService.getDistributorHomePageTiles().pipe(
      map((sets) => inLanguage(sets, code)?.tiles ?? []),
      switchMap((tiles) => this.counts().pipe(map((counts) => ({ tiles, counts })))),
      catchError(() => of({ tiles: null, counts: null })),
    );
  }

  private counts(): Observable<TileItemCounts | null> {
    return this.apiCmsService.getTotalItemsCountByTileTypes().pipe(
      catchError(() => of({})),
      startWith(null),
    );
  }
}
