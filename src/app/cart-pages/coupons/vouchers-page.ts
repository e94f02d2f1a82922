/*
 * Loads the coupons page by page into a `PagedList` and leaves their use to a `CouponUse` of its
 * own. Both live as long as this page: the list is started in the constructor and stopped on
 * destroy.
 */
import { Component, DestroyRef, inject } from '@angular/core';
import { TranslatePipe } from '@ngx-translate/core';
import { map } from 'rxjs';
import type { Coupon } from '#app/api/marketing/types';
import { BasePage, PageContent, PageSidebar } from '#app/layout/index';
import { BackButton } from '#app/ui/back-button/back-button';
import { ButtonComponent } from '#app/ui/button/button';
import { EmptyState } from '#app/ui/empty-state/empty-state';
import { FailedLoad } from '#app/ui/empty-state/failed-load';
import { PagedList } from '#app/ui/paged-list/paged-list';
import { ImagePipe } from '#app/ui/pipes/asset-paths';
import { CouponService } from './coupon-service';
import { CouponUse } from './coupon-use';
import { Voucher } from './voucher';

const pageSize = 5;

/** All coupons that the outlet may use, to choose one for the cart. */
@Component({
  selector: 'kav-vouchers-page',
  imports: [
    BackButton,
    BasePage,
    ButtonComponent,
    EmptyState,
    FailedLoad,
    ImagePipe,
    PageContent,
    PageSidebar,
    TranslatePipe,
    Voucher,
  ],
  providers: [CouponUse],
  templateUrl: './vouchers-page.html',
  styleUrl: './vouchers-page.css',
})
export class VouchersPage {
  private readonly couponService = inject(CouponService);
  /**
   * Comes from the component's own providers, so it is destroyed with the page, and its cleanup
   * then closes the voucher modal.
   */
  protected readonly couponUse = inject(CouponUse);

  /**
   * The list's page 1 is asked for as `pageNumber` 0, hence the subtraction. An empty page reports
   * null as the total, so a server count of 12 does not survive a page without rows.
   */
  protected readonly list = new PagedList<Coupon>(
    pageSize,
    (page) =>
      this.couponService.getCoupons({ pageSize, pageNumber: page - 1 }).pipe(
        // Behind an empty page there is nothing, whatever the server has counted.
        map(({ coupons, totalCount }) => ({ rows: coupons, totalCount: coupons.length ? totalCount : null })),
      ),
    ({ code }) => code,
  );

  constructor() {
    this.list.restart();
    inject(DestroyRef).onDestroy(() => this.list.stop());
  }
}
