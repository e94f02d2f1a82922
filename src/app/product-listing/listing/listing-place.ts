import { ElementRef, inject, Injectable } from '@angular/core';
import { LeftPlace } from '#app/core/router-state/left-place';
import { ListingSearch } from './listing-search';

interface Place {
  pages: number;
  /** The id of the first product in the window, and how far from the window's top it stands. */
  product: string;
  top: number;
}

/** All pages that were read come again at once. */
@Injectable()
export class ListingPlace extends LeftPlace<Place> {
  private readonly page = inject<ElementRef<HTMLElement>>(ElementRef).nativeElement;
  private readonly search = inject(ListingSearch);

  constructor() {
    super();
    this.comeBack();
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
    return (
      row &&
      product && { pages: this.search.lastPage, product: product.id, top: row.getBoundingClientRect().top }
    );
  }

  private rows(): Element[] {
    return [...this.page.querySelectorAll('kav-listing-results kav-product > *')];
  }
}
