import { inject, Service } from '@angular/core';
import { catchError, map, Observable, of } from 'rxjs';
import { KavApiMarketingService } from '#app/api/marketing/client';

/** The sister product's address for browsers, which only the banners know. */
@Service()
export class SisterProductPage {
  private readonly kavApiMarketingService = inject(KavApiMarketingService);

  find(): Observable<string | undefined> {
    return this.kavApiMarketingService.getCarouselBanners().pipe(
      map((banners) => banners.map((banner) => banner.buttonTwoLink ?? '')),
      map((links) => links.find((link) => /^https?:\/\//.test(link))),
      catchError(() => of(undefined)),
    );
  }
}
