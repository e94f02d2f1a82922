import { inject } from '@angular/core';
import { CanActivateFn, Router } from '@angular/router';
import { map, take } from 'rxjs';
import { PermissionsService } from '#app/auth/index';

export const OpenItemAccessGuard: CanActivateFn = () => {
  const home = inject(Router).parseUrl('/');
  return inject(PermissionsService)
    .canUserAccessOpenItem()
    .pipe(
      take(1),
      map((mayOpen) => mayOpen || home),
    );
};
