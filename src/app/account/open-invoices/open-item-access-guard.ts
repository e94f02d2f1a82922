import { inject } from '@angular/core';
import { CanActivateFn, Router } from '@angular/router';
import { Permissions } from '#app/core/session/permissions';

export const OpenItemAccessGuard: CanActivateFn = () =>
  inject(Permissions).maySeeOpenInvoices() || inject(Router).parseUrl('/');
