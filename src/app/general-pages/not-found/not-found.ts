import { Component, inject } from '@angular/core';
import { Router, RouterLink } from '@angular/router';
import { TranslatePipe } from '@ngx-translate/core';
import { trackingData } from '#app/ui/bem';
import { StatusPage } from '#app/ui/status-page/status-page';

@Component({
  selector: 'app-not-found',
  imports: [RouterLink, StatusPage, TranslatePipe],
  templateUrl: './not-found.html',
})
export class NotFound {
  protected readonly trackingData = trackingData;

  constructor() {
    const router = inject(Router);
    // The page for ordering gets its address only with the settings, which may have come after this page.
    const isKnownByNow = router.config.some(({ children }) =>
      children?.some(({ path }) => path === 'ordering'),
    );
    if (router.url === '/ordering' && isKnownByNow) {
      void router
        .navigateByUrl('/', { skipLocationChange: true })
        .then(() => router.navigateByUrl('/ordering'));
    }
  }
}
