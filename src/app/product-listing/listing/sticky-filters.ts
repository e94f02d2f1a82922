import { computed, DestroyRef, inject, Injectable, signal } from '@angular/core';
import { Store } from '@ngrx/store';
import { selectStoreSettings } from '#app/core/settings/selectors';

/** This near to its top, a page shows its filters anyway. */
const nearTop = 20;

/** What stays in view while the products scroll. */
@Injectable()
export class StickyFilters {
  private readonly storeSettings = inject(Store).selectSignal(selectStoreSettings);
  private oldScrollPosition = window.scrollY;
  private readonly direction = signal<'up' | 'down' | null>(null);

  readonly hasScrolled = computed(() => this.direction() !== null);
  /** Who scrolls up looks for them. */
  readonly areInView = computed(() => this.direction() === 'up');
  readonly isSearchInView = computed(() => Boolean(this.storeSettings()?.showSearchProductsBar));

  constructor() {
    const follow = () => this.follow(window.scrollY);
    window.addEventListener('scroll', follow, { passive: true });
    inject(DestroyRef).onDestroy(() => window.removeEventListener('scroll', follow));
  }

  private follow(position: number): void {
    if (position > this.oldScrollPosition) this.direction.set('down');
    else if (position < this.oldScrollPosition && position > nearTop) this.direction.set('up');
    this.oldScrollPosition = position;
  }
}
