/*
 * Draws one dashboard entry, with the same content in either of two frames. An entry that has a
 * link and is not coming soon becomes an anchor; otherwise it is a plain block that cannot be
 * followed. Both frames render one shared template, so picture, title and description need
 * changing in one place only.
 */
import { NgTemplateOutlet } from '@angular/common';
import { booleanAttribute, Component, computed, input } from '@angular/core';
import { TranslatePipe } from '@ngx-translate/core';
import type { DashboardItem } from '#app/api/cms/types';
import { TargetLink } from '../target-link';

/** One way on from the dashboard. What is still to come leads nowhere yet. */
@Component({
  selector: 'kav-dashboard-main-page-item',
  imports: [NgTemplateOutlet, TargetLink, TranslatePipe],
  template: `
    @let entry = item();
    @if (!entry.isComingSoon && entry.linkUrl) {
      <a
        class="entry"
        [class.entry--coming-soon]="isUnavailable()"
        [class.entry--ordering]="isOrdering()"
        [kavTarget]="entry.linkUrl"
        [staysInTab]="isOrdering()"
      >
        <ng-container *ngTemplateOutlet="content" />
      </a>
    } @else {
      <div class="entry" [class.entry--coming-soon]="isUnavailable()">
        <ng-container *ngTemplateOutlet="content" />
      </div>
    }
    <ng-template #content>
      @if (entry.imageUrl) {
        <img alt="" class="entry__icon" [src]="entry.imageUrl" />
      }
      <span class="entry__text">
        <b class="entry__title">{{ entry.title }}</b>
        <span>{{ entry.description }}</span>
        @if (isUnavailable()) {
          <b>{{ 'main.dashboard-main-page-item.coming-soon' | translate }}</b>
        }
      </span>
    </ng-template>
  `,
  styleUrl: './dashboard-item.css',
})
export class DashboardMainPageItem {
  readonly item = input.required<DashboardItem>();
  /**
   * Marks the entry that leads to ordering: it gets its own styling and is passed to the link as
   * staysInTab. The bare attribute counts as true.
   */
  readonly isOrdering = input(false, { transform: booleanAttribute });

  /**
   * Wider than the condition for the link: an inactive entry with a link is styled and captioned
   * as coming soon, yet remains an anchor.
   */
  protected readonly isUnavailable = computed(() => !this.item().isActive || this.item().isComingSoon);
}
