import { ElementRef, inject, Injectable } from '@angular/core';
import { LeftPlace } from '#app/core/router-state/left-place';
import { AdvanceFilterService } from '../filters/advance-filter-service';
import type { FilterChoice } from '../filters/types';
import type { ListingChoice } from './listing-choice';
import { ListingSearch } from './listing-search';

interface Place {
  pages: number;
  /** The id of the first product in the window, and how far from the window's top it stands. */
  product: string;
  top: number;
  /** The address names only a part of what narrowed and sorted the list. */
  choice: ListingChoice;
  filters: FilterChoice;
}

/** All pages that were read come again at once. */
@Injectable()
export class ListingPlace extends LeftPlace<Place> {
  private readonly advanceFilterService = inject(AdvanceFilterService);
  private readonly page = inject<ElementRef<HTMLElement>>(ElementRef).nativeElement;
  private readonly search = inject(ListingSearch);

  constructor() {
    super();
    this.comeBack();
  }

  /** What was chosen there, for whoever comes back. */
  get left(): Pick<Place, 'choice' | 'filters'> | undefined {
    return this.awaited();
  }

  /** The next search brings as many pages as were read before, where the history has led back to a list. */
  override comeBack(): void {
    super.comeBack();
    this.search.beginWith(this.awaited()?.pages ?? 1);
  }

  protected override forget(): void {
    super.forget();
    this.search.beginWith(1);
  }

  protected isListed(): boolean {
    return this.search.products().length > 0;
  }

  protected topOf({ product }: Place): number | undefined {
    const row = this.rows()[this.search.products().findIndex(({ id }) => id === product)];
    return row?.getBoundingClientRect().top;
  }

  protected current(): Place | undefined {
    const rows = this.rows();
    const index = rows.findIndex((row) => row.getBoundingClientRect().bottom > 0);
    const [row, product] = [rows[index], this.search.products()[index]];
    if (!row || !product) return undefined;
    return {
      pages: this.search.lastPage,
      product: product.id,
      top: row.getBoundingClientRect().top,
      choice: this.search.choice(),
      filters: this.advanceFilterService.choice(),
    };
  }

  private rows(): Element[] {
    return [...this.page.querySelectorAll('kav-listing-results kav-product > *')];
  }
}
