import { DOCUMENT, inject, Service } from '@angular/core';
import { Router } from '@angular/router';
import { firstValueFrom, map, Observable, of, switchMap } from 'rxjs';
import { UserType } from '#app/api/security/types';
import { SecurityService } from '#app/auth/index';
import { NavigationItem } from '#app/core/navigation/navigation-service';
import { UserDataLoader } from '#app/core/session/user-data-loader';
import { UnsentWork } from '#app/core/session/unsent-work';
import { selectSettingsData } from '#app/core/settings/selectors';
import { StoreService } from '#app/core/store/store-service';
import { CurrentDepot, WarehouseService } from '#app/depots/index';
import { AlertService } from '#app/core/messages/alert-service';
import { tellFailure } from '#app/core/messages/tell-failure';
import { changeSide, isOnCustomerSide } from '#app/core/session/sides';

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
  private readonly userDataLoader = inject(UserDataLoader);
  private readonly router = inject(Router);
  private readonly securityService = inject(SecurityService);
  private readonly storeService = inject(StoreService);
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
    changeSide(side);
    const isDistributor = side === UserType.Distributor;
    if (isDistributor) this.currentDepot.forget();
    await this.warehouseService.forgetReplies();
    this.userDataLoader.loadSide();
    await this.open(isDistributor ? '/distributor' : '/');
  }

  /** False when the user would rather stay with his unsent changes. */
  private tellServer(side: string): Observable<boolean> {
    const telling = this.securityService.setSubDistrType(side).pipe(map(() => true));
    return this.unsentWork.mayLeave().pipe(switchMap((mayLeave) => (mayLeave ? telling : of(false))));
  }

  private async open(url: string): Promise<void> {
    if (this.storeService.getSelector(selectSettingsData).enableReloadCustomerPortal) {
      this.document.location.assign(url);
    } else {
      await this.router.navigateByUrl(url);
    }
  }
}
