import { afterRenderEffect, inject, Service, signal, untracked } from '@angular/core';
import { takeUntilDestroyed, toSignal } from '@angular/core/rxjs-interop';
import { ActivatedRoute, NavigationStart, type Route, Router, Scroll } from '@angular/router';
import { filter, first } from 'rxjs';

/** A navigation with this mark leads back, as the browser's own way does. */
export const wayBack = 'way back';

/** Where lists were left, by the navigation that had led to them: the history names it on the way back. */
@Service()
class LeftPlaces {
  private readonly router = inject(Router);
  private readonly places = new Map<number, { route: Route | null; place: unknown }>();
  /** The latest navigation to each address, for pages that lead back by themselves. */
  private readonly visits = new Map<string, number>();
  private restored = 0;

  constructor() {
    this.router.events.pipe(filter((event) => event instanceof NavigationStart)).subscribe((event) => {
      const isWayBack = this.router.currentNavigation()?.extras.info === wayBack;
      const visit = isWayBack ? this.visits.get(event.url) : undefined;
      this.restored = event.restoredState?.navigationId ?? visit ?? 0;
    });
  }

  keep(route: Route | null, place: unknown): void {
    const navigation = this.router.lastSuccessfulNavigation();
    if (!navigation) return;
    this.places.set(navigation.id, { route, place });
    this.visits.set(this.router.url, navigation.id);
  }

  /** A reload counts the navigations anew, so what the history names may since have been one to another page. */
  find(route: Route | null): unknown {
    const left = this.places.get(this.restored);
    return left?.route === route ? left?.place : undefined;
  }
}

/** Whoever goes back to a list stands where he left it, as soon as its rows are here again. */
export abstract class LeftPlace<Place extends { top: number }> {
  private readonly places = inject(LeftPlaces);
  private readonly router = inject(Router);
  private readonly route = inject(ActivatedRoute).routeConfig;
  protected readonly awaited = signal<Place | undefined>(undefined);
  /** Rows take their real length only when they come near the window, so it needs some frames. */
  private settling?: Place;

  constructor() {
    this.router.events
      .pipe(
        filter((event) => event instanceof NavigationStart),
        // The list also writes the address that it already has.
        filter(({ url }) => url !== this.router.url),
        takeUntilDestroyed(),
      )
      .subscribe(() => this.leave());
    // The router scrolls as well, as far as the page reaches by then.
    const routerScroll = toSignal(
      this.router.events.pipe(
        filter((event) => event instanceof Scroll),
        first(),
      ),
    );
    afterRenderEffect(() => {
      // Left without a place, the list now has other rows at this height.
      if (routerScroll()?.position && !untracked(this.awaited)) window.scrollTo(0, 0);
    });
    afterRenderEffect(() => {
      const place = this.awaited();
      if (!place || !routerScroll()) return;
      if (!this.isListed(place)) return this.seek?.();
      this.forget();
      this.settling = place;
      this.settle(place);
    });
  }

  comeBack(): void {
    this.awaited.set(this.places.find(this.route) as Place | undefined);
  }

  protected forget(): void {
    this.awaited.set(undefined);
    this.settling = undefined;
  }

  /** None where the way back should begin at the top. */
  protected abstract current(): Place | undefined;
  protected abstract isListed(place: Place): boolean;
  /** For a list whose rows do not come by themselves. */
  protected seek?(): void;
  /** How far from the window's top the row now stands that stood at `place.top`. */
  protected abstract topOf(place: Place): number | undefined;

  /** For another page, or for another choice of rows on this one. */
  private leave(): void {
    this.places.keep(this.route, this.awaited() ?? this.current());
    this.forget();
  }

  private settle(place: Place, frames = 8): void {
    const top = this.settling === place ? this.topOf(place) : undefined;
    if (top === undefined || !frames) return;
    window.scrollBy(0, top - place.top);
    requestAnimationFrame(() => this.settle(place, frames - 1));
  }
}
