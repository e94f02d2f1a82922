import { DOCUMENT, inject, Service } from '@angular/core';
import { Router } from '@angular/router';
import { firstValueFrom, map, Observable, of, switchMap } from 'rxjs';
import { UserType } from '#app/api/security/types';
import { SecurityService } from '#app/auth/index';
import { StorageKey } from '#app/core/config/storage-key';
import { NavigationItem } from '#app/core/navigation/navigation-service';
import { UnsentWork } from '#app/core/session/unsent-work';
import { CurrentDepot, WarehouseService } from '#app/depots/index';
import { AlertService } from '#app/core/messages/alert-service';
import { tellFailure } from '#app/core/messages/tell-failure';
import { loadPage } from '#app/core/routing/load-page';
import { isOnCustomerSide } from '#app/core/session/sides';

/** The entry that leads over. It has no page of its own. */
export const otherSide = (): NavigationItem =>
  isOnCustomerSide()
    ? { name: 'distributor-portal', link: '', icon: 'distributor' }
    : { name: 'customer-portal', link: '', icon: 'customer-portal' };

/** A sub-distributor sells and buys: this leads from one side to the other. */
@Service()
export class SideSwitch {
  private readonly alertService = inject(AlertService);
  private readonly currentDepot = inject(CurrentDepot);
  private readonly document = inject(DOCUMENT);
  private readonly router = inject(Router);
  private readonly securityService = inject(SecurityService);
  private readonly unsentWork = inject(UnsentWork);
  private readonly warehouseService = inject(WarehouseService);

  /** Leads where the entry says, whatever side another tab has gone to meanwhile. */
  async start({ name } = otherSide()): Promise<void> {
    if (name !== 'customer-portal') return this.change(UserType.Distributor);
    // A page with unsaved changes asks before it is left.
    if (await this.router.navigateByUrl('/distributor')) await this.change(UserType.Customer);
  }

  /** Both sides stay as they are until the server has agreed. */
  private async change(side: UserType): Promise<void> {
    try {
      if (!(await firstValueFrom(this.tellServer(side).pipe(tellFailure(this.alertService))))) return;
    } catch {
      return;
    }
    localStorage.setItem(StorageKey.subDistributorMode, side);
    const isDistributor = side === UserType.Distributor;
    if (isDistributor) this.currentDepot.forget();
    await this.warehouseService.forgetReplies();
    // A cart that stayed in memory would choose another depot on the way back.
    loadPage(this.document, isDistributor ? '/distributor' : '/');
  }

  /** False when the user would rather stay with his unsent changes. */
  private tellServer(side: string): Observable<boolean> {
    const telling = this.securityService.setSubDistrType(side).pipe(map(() => true));
    return this.unsentWork.mayLeave().pipe(switchMap((mayLeave) => (mayLeave ? telling : of(false))));
  }
}
