/*
 * Loads the earlier promotions and shows them as finished, with a way to try again after a
 * failure. Each value of `attempts` starts a new read, and the result reaches the template as one
 * signal. The template then chooses between the list, the failure, the empty state and the
 * skeleton.
 */
import { Component, inject } from '@angular/core';
import { toSignal } from '@angular/core/rxjs-interop';
import { TranslatePipe } from '@ngx-translate/core';
import { catchError, map, Observable, of, startWith, Subject, switchMap } from 'rxjs';
import type { Promotion } from '#app/api/marketing/types';
import { BasePage, PageContent, PageSidebar } from '#app/layout/index';
import { MarketingService } from '#app/marketing/index';
import { BackButton } from '#app/ui/back-button/back-button';
import { EmptyState } from '#app/ui/empty-state/empty-state';
import { FailedLoad } from '#app/ui/empty-state/failed-load';
import { PromotionInfo } from './promotion-info';
import { PromotionNavigation } from './promotion-navigation';

/**
 * With neither field set the read is still running. An empty `promotions` list means that it has
 * succeeded and found nothing, so the two must not be mixed up.
 */
interface History {
  promotions?: Promotion[];
  hasFailed?: boolean;
}

/** The offers that the outlet has taken part in before. */
@Component({
  selector: 'kav-promotion-history',
  imports: [
    BackButton,
    BasePage,
    EmptyState,
    FailedLoad,
    PageContent,
    PageSidebar,
    PromotionInfo,
    PromotionNavigation,
    TranslatePipe,
  ],
  template: `
    <kav-base-page>
      <kav-back-button backLink="/promotions" fromHistory />
      <kav-content>
        <div class="page__title-row">
          <h1>{{ 'marketing.promotions.promotion-history' | translate }}</h1>
          <kav-promotion-type-selection [isHistory]="true" />
        </div>
        <div class="promotions">
          @for (promotion of history().promotions; track promotion.id) {
            <kav-promotion-info isPast [id]="promotion.code" [promotion]="promotion" />
          } @empty {
            @if (history().hasFailed) {
              <kav-failed-load (tryAgain)="attempts.next()" />
            } @else if (history().promotions) {
              <kav-empty-state title="marketing.promotions.no-history" />
            } @else {
              <div class="skeleton"></div>
            }
          }
        </div>
      </kav-content>
      <ng-template kav-sidebar>
        <img alt="" class="picture" src="/assets/static/images/tile-promotions.svg" />
      </ng-template>
    </kav-base-page>
  `,
  styleUrl: './promotions.css',
})
export class PromotionHistoryPage {
  /**
   * This field and `attempts` must stay above `history`: `toSignal` subscribes at once, and the
   * first read runs while the fields are still being set up.
   */
  private readonly marketingService = inject(MarketingService);
  protected readonly attempts = new Subject<void>();

  /**
   * `startWith` makes the first attempt without a press. `switchMap` drops a read that is still
   * running when another begins, so an old answer can't replace a newer one.
   */
  protected readonly history = toSignal(
    this.attempts.pipe(
      startWith(undefined),
      switchMap(() => this.read()),
    ),
    { initialValue: {} as History },
  );

  /**
   * The error is caught in here and not in the outer stream, which would otherwise end with the
   * first failure and ignore later attempts. The empty value comes first, so trying again replaces
   * the failure message with the skeleton.
   */
  private read(): Observable<History> {
    return this.marketingService.getPromotionsHistory().pipe(
      map((promotions): History => ({ promotions })),
      catchError(() => of({ hasFailed: true })),
      startWith({}),
    );
  }
}
