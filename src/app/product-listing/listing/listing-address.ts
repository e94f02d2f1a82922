import { inject, Injectable } from '@angular/core';
import { ActivatedRoute, NavigationEnd, NavigationStart, Params, Router } from '@angular/router';
import { EMPTY, filter, switchMap } from 'rxjs';
import { readTerms, writeTerms } from '../filters/terms-param';
import { everyBrand, ListingChoice, noChoice } from './listing-choice';

/** Keeps in the page's address what the list shows, so that it can be reloaded and passed on. */
@Injectable()
export class ListingAddress {
  private readonly route = inject(ActivatedRoute);
  private readonly router = inject(Router);

  /** Back or Forward has led to another address of the list. What the page writes itself, it shows already. */
  readonly returns$ = this.router.events.pipe(
    filter((event) => event instanceof NavigationStart),
    switchMap(({ navigationTrigger }) => (navigationTrigger === 'popstate' ? this.router.events : EMPTY)),
    filter((event) => event instanceof NavigationEnd),
  );

  /** The codes of a category and of one below it. The categories themselves arrive later. */
  get categoryCodes() {
    const { queryParamMap } = this.route.snapshot;
    return { category: queryParamMap.get('category'), subCategory: queryParamMap.get('subcategory') };
  }

  read(): ListingChoice {
    const { paramMap, queryParamMap } = this.route.snapshot;
    return {
      ...noChoice,
      brand: paramMap.get('name') ?? everyBrand,
      keyword: queryParamMap.get('search') ?? '',
      types: readTerms(queryParamMap.get('terms')),
    };
  }

  openBrand(brand: string): void {
    void this.router.navigate(['/brands', brand]);
  }

  openSearch(search: string): void {
    void this.router.navigate(['/brands', everyBrand], { queryParams: search ? { search } : {} });
  }

  write({ types, category, subCategory }: ListingChoice, { replaceUrl = false } = {}): void {
    const terms = writeTerms(types);
    const codes: Params = { category: category?.code, subcategory: subCategory?.code };
    // The list scrolls to its own beginning, unless somebody has come back to it.
    void this.router.navigate([], {
      relativeTo: this.route,
      queryParams: terms ? { terms } : codes,
      replaceUrl,
      scroll: 'manual',
    });
  }

  /** For a default category that the catalogue does not have. Campaigns go on being counted. */
  forgetCategory(): void {
    const params = Object.entries(this.route.snapshot.queryParams);
    const queryParams = Object.fromEntries(params.filter(([name]) => name.startsWith('utm_')));
    void this.router.navigate(['/brands', everyBrand], { queryParams });
  }
}
