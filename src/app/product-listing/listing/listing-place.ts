import { afterRenderEffect, ElementRef, inject, Injectable, Service, signal } from '@angular/core';
import { takeUntilDestroyed, toSignal } from '@angular/core/rxjs-interop';
import { NavigationStart, Router, Scroll } from '@angular/router';
import { filter, first } from 'rxjs';
import { ListingSearch } from './listing-search';

interface Place {
  pages: number;
  /** The id of the first product in the window, and how far from the window's top it stands. */
  product: string;
  top: number;
}

/** Where lists were left, by the navigation that had led to them: the history names it on the way back. */
@Service()
class LeftPlaces {
  private readonly router = inject(Router);
  private readonly places = new Map<number, Place>();
  private restored = 0;

  constructor() {
    this.router.events.pipe(filter((event) => event instanceof NavigationStart)).subscribe((event) => {
      this.restored = event.restoredState?.navigationId ?? 0;
    });
  }

  keep(place: Place): void {
    const navigation = this.router.lastSuccessfulNavigation();
    if (navigation) this.places.set(navigation.id, place);
  }

  find(): Place | undefined {
    return this.places.get(this.restored);
  }
}

/** Whoever goes back to the list stands where he left it, as soon as its products are here again. */
@Injectable()
export class ListingPlace {
  private readonly page = inject<ElementRef<HTMLElement>>(ElementRef).nativeElement;
  private readonly places = inject(LeftPlaces);
  private readonly router = inject(Router);
  private readonly search = inject(ListingSearch);
  private readonly awaited = signal<Place | undefined>(undefined);

  constructor() {
    this.comeBack();
    this.router.events
      .pipe(
        filter((event) => event instanceof NavigationStart),
        // The list also writes the address that it already has.
        filter(({ url }) => url !== this.router.url),
        takeUntilDestroyed(),
      )
      .subscribe(() => this.leave());
    // The router scrolls as well, as far as the page reaches by then.
    const hasRouterScrolled = toSignal(
      this.router.events.pipe(
        filter((event) => event instanceof Scroll),
        first(),
      ),
    );
    afterRenderEffect(() => {
      const place = this.awaited();
      if (!place || !hasRouterScrolled() || !this.search.products().length) return;
      this.forget();
      this.scrollTo(place);
    });
  }

  /** The next search brings as many pages as were read before, where the history has led back to a list. */
  comeBack(): void {
    this.awaited.set(this.places.find());
    this.search.beginWith(this.awaited()?.pages ?? 1);
  }

  /** For another page, or for another choice of products on this one. */
  private leave(): void {
    const place = this.awaited() ?? this.current();
    if (place) this.places.keep(place);
    this.forget();
  }

  private forget(): void {
    this.awaited.set(undefined);
    this.search.beginWith(1);
  }

  /** Products take their real length only when they come near the window, so it needs some frames. */
  private scrollTo(place: Place, frames = 4): void {
    const row = this.rows()[this.search.products().findIndex(({ id }) => id === place.product)];
    if (!row || !frames) return;
    window.scrollBy(0, row.getBoundingClientRect().top - place.top);
    requestAnimationFrame(() => this.scrollTo(place, frames - 1));
  }

  private current(): Place | undefined {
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
