import { inject, Service } from '@angular/core';
import { createSelector, Store } from '@ngrx/store';
import { map, Observable } from 'rxjs';
import { selectAuthUser } from '#app/core/auth-state/selectors';
import { FeaturesService } from '#app/core/features/features-service';

export const CustomerPermission = {
  /** Sending orders and paying them. */
  OrderCreate: 'kav-customers:order:create',
  /** Seeing prices, totals and other amounts. */
  PricingRead: 'kav-customers:pricing:read',
  /** Seeing open invoices. */
  OpenItemAccess: 'kav-open-item:access',
} as const;

export type CustomerPermission = (typeof CustomerPermission)[keyof typeof CustomerPermission];

const selectHasPermission = (permission: CustomerPermission) =>
  createSelector(selectAuthUser, (user) => user?.kavPermissions?.includes(permission) ?? false);

/** What the signed-in user may do and see. */
@Service()
export class PermissionsService {
  private readonly featuresService = inject(FeaturesService);
  private readonly store = inject(Store);

  /** While the server does not restrict customers, everybody may do everything. */
  checkPermission(permission: CustomerPermission): Observable<boolean> {
    return this.store
      .select(selectHasPermission(permission))
      .pipe(map((hasPermission) => hasPermission || !this.featuresService.CustomerPermissions));
  }

  canUserAccessOpenItem(): Observable<boolean> {
    return this.store
      .select(selectHasPermission(CustomerPermission.OpenItemAccess))
      .pipe(map((hasPermission) => hasPermission && this.featuresService.EnableOpenInvoice));
  }
}
