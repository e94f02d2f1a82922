/*
 * Hands the current path to trailOf together with the page's own title, the screen width and the
 * user's kind. The path is read at the moment of the call, while the user is a signal, so a
 * computed caller runs again when the user changes.
 */
import { Location } from '@angular/common';
import { inject, Service } from '@angular/core';
import { Store } from '@ngrx/store';
import { selectAuthUser } from '#app/core/auth-state/selectors';
import { ScreenDimensionService } from '#app/ui/screen/screen-dimension-service';
import { TrailItem } from '#app/core/navigation/trail-items';
import { trailOf } from './trail';

@Service()
export class BreadcrumbsService {
  private readonly location = inject(Location);
  private readonly screenDimensionService = inject(ScreenDimensionService);
  private readonly user = inject(Store).selectSignal(selectAuthUser);

  /** The way to the page that is open now. Some pages hand in their own title. */
  buildBreadcrumbs(label?: string): TrailItem[] {
    return trailOf(this.location.path(), {
      label,
      isWide: this.screenDimensionService.upLg(),
      isPopPilotUser: this.user()?.isPopPilotUser ?? false,
    });
  }
}
