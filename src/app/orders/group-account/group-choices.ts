import { computed, inject, Service, signal } from '@angular/core';
import { Store } from '@ngrx/store';
import type { GroupAccountOrderSearchCriteria } from '#app/api/orders/requests';
import { injectCountryRules } from '#app/core/country/inject-country-rules';
import { injectTexts } from '#app/core/language/texts';
import { selectSettingsData } from '#app/core/settings/selectors';
import { type FilterChoice, OrderStatusesTranslateService, statusChoice } from '#app/order-history/index';

/** What the orders of a group account can be filtered and sorted by. */
@Service()
export class GroupChoices {
  private readonly callsNewestFirstDefault = injectCountryRules().callsNewestFirstDefault;
  private readonly settings = inject(Store).selectSignal(selectSettingsData);
  private readonly statusTexts = inject(OrderStatusesTranslateService);
  private readonly textOf = injectTexts();

  /** Codes of the statuses that there are in the period. */
  readonly statuses = signal<readonly string[]>([]);
  readonly choices = computed((): readonly FilterChoice<GroupAccountOrderSearchCriteria>[] => [
    // The server takes an empty list for all, also for those that this period has none of.
    statusChoice(
      'order.filter-status-label',
      this.textOf('shared.order-status.all'),
      this.statusTexts.translateStatuses(this.statuses()),
      [],
    ),
    {
      title: 'order.filter-sort-label',
      items: [
        { name: this.sortText(this.callsNewestFirstDefault ? 'default' : 'date'), value: 'CreatedDate:desc' },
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
