import { inject, Injector, Service } from '@angular/core';
import { defer, Observable, switchMap } from 'rxjs';
import { NavigationItem, NavigationService } from '#app/core/navigation/navigation-service';

/** The navigation comes with the frame of signed-in users. Their guards may ask for it earlier. */
@Service({ autoProvided: false })
export class NavigationOnDemand extends NavigationService {
  private readonly injector = inject(Injector);

  getNavigationItems(): Observable<readonly NavigationItem[]> {
    return defer(() => import('../layout/navigation/main-navigation')).pipe(
      switchMap(({ MainNavigation }) => this.injector.get(MainNavigation).getNavigationItems()),
    );
  }
}
