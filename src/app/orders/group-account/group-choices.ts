import { computed, inject, Service, signal } from '@angular/core';
import { Store } from '@ngrx/store';
import type { GroupAccountOrderSearchCriteria } from '#app/api/orders/requests';
import { ConfigurationService } from '#app/core/config/configuration-service';
import { injectTexts } from '#app/core/language/texts';
import { selectSettingsData } from '#app/core/settings/selectors';
import { all, type FilterChoice, OrderStatusesTranslateService } from '#app/order-history/index';

/** What the orders of a group account can be filtered and sorted by. */
@Service()
export class GroupChoices {
  private readonly isMalaysia = inject(ConfigurationService).getCurrentConfiguration() === 'MY';
  private readonly settings = inject(Store).selectSignal(selectSettingsData);
  private readonly statusTexts = inject(OrderStatusesTranslateService);
  private readonly textOf = injectTexts();

  /** Codes of the statuses that there are in the period. */
  readonly statuses = signal<readonly string[]>([]);
  readonly choices = computed((): readonly FilterChoice<GroupAccountOrderSearchCriteria>[] => [
    {
      title: 'order.filter-status-label',
      items: [
        { name: this.textOf('shared.order-status.all'), value: all },
        ...this.statusTexts.translateStatuses(this.statuses()),
      ],
      read: ({ statuses }) => statuses[0] ?? all,
      // The server takes an empty list for all, also for those that this period has none of.
      write: (criteria, value) => ({ ...criteria, statuses: value === all ? [] : [value] }),
      isInBar: true,
    },
    {
      title: 'order.filter-sort-label',
      items: [
        { name: this.sortText(this.isMalaysia ? 'default' : 'date'), value: 'CreatedDate:desc' },
        { name: this.sortText('outlet'), value: 'OutletName' },
        ...(this.settings().showOrderCreatorName
          ? [{ name: this.sortText('order-creator'), value: 'CustomerName:asc' }]
          : []),
      ],
      read: ({ sort = '' }) => sort,
      write: (criteria, sort) => ({ ...criteria, sort }),
    },
  ]);

  private readonly sortText = (key: string) => this.textOf(`order.group-order-page.sorting.${key}`);
}
