import { booleanAttribute, Component, computed, input } from '@angular/core';
import { TranslatePipe } from '@ngx-translate/core';
import type { DashboardItem } from '#app/api/cms/types';

/** One way on from the dashboard. Ordering stays in this window, everything else opens beside it. */
@Component({
  selector: 'kav-dashboard-main-page-item',
  imports: [TranslatePipe],
  template: `
    @let entry = item();
    <a
      class="entry"
      [attr.href]="link()"
      [attr.rel]="isBeside() ? 'noopener noreferrer' : null"
      [attr.target]="isBeside() ? '_blank' : null"
      [class.entry--coming-soon]="isUnavailable()"
      [class.entry--ordering]="isOrdering()"
    >
      @if (entry.imageUrl) {
        <img alt="" class="entry__icon" [src]="entry.imageUrl" />
      }
      <span class="entry__text">
        <b class="entry__title">{{ entry.title }}</b>
        <span>{{ entry.description }}</span>
        @if (isUnavailable()) {
          <span class="tag">{{ 'main.dashboard-main-page-item.coming-soon' | translate }}</span>
        }
      </span>
    </a>
  `,
  styleUrl: './dashboard-item.css',
})
export class DashboardMainPageItem {
  readonly item = input.required<DashboardItem>();
  readonly isOrdering = input(false, { transform: booleanAttribute });

  protected readonly isUnavailable = computed(() => !this.item().isActive || this.item().isComingSoon);
  protected readonly isBeside = computed(() => !this.isOrdering() && Boolean(this.item().linkUrl));
  /** What is still to come leads nowhere yet. */
  protected readonly link = computed(() => {
    const { isComingSoon, linkUrl } = this.item();
    return isComingSoon || !linkUrl ? null : linkUrl;
  });
}
