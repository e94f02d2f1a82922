/*
 * Sends filter use to analytics, with the category translated to its title. The origin has to be
 * set through `begin` before a search is reported; it then holds for later searches until it is
 * set again. Clearing the panel is reported without regard to the origin.
 */
import { inject, Injectable } from '@angular/core';
import { TranslateService } from '@ngx-translate/core';
import type { ProductSearchCriteria } from '#app/api/catalog/types';
import { AnalyticService } from '#app/core/analytics/index';
import { criteriaOf } from './choice-criteria';
import { filterAttributes } from './filter-attributes';
import { allProducts, CategoryChoice, FilterChoice } from './types';

/** Tells the analytics what the advanced filters are used for. */
@Injectable()
export class FilterReports {
  private readonly analyticService = inject(AnalyticService);
  private readonly translateService = inject(TranslateService);

  /** Where the last filter was chosen, once one has been. */
  private origin: 'panel' | 'list' | null = null;

  /**
   * Null silences the reports of searches.
   */
  begin(origin: 'panel' | 'list' | null): void {
    this.origin = origin;
  }

  search(criteria: ProductSearchCriteria, category: CategoryChoice | null): void {
    if (!this.origin) return;
    const attributes = filterAttributes(criteria, this.titleOf(category), false);
    this.analyticService.sendFilterInteractionEventInfo(this.origin === 'panel', attributes);
  }

  /** The panel has cleared its filters. */
  reset(choice: FilterChoice): void {
    // The choice goes through the same criteria as a search, so both reports name their attributes
    // alike.
    const attributes = filterAttributes(criteriaOf(choice), this.titleOf(choice.category), true);
    this.analyticService.sendFilterInteractionResetEventInfo(attributes);
  }

  private titleOf(category: CategoryChoice | null): string {
    // Without a category the title for all products is sent.
    return this.translateService.instant((category ?? allProducts).title);
  }
}
