import { computed, inject, Service, signal } from '@angular/core';
import { Store } from '@ngrx/store';
import { StorageKey } from '#app/core/config/storage-key';
import { signedOut } from '#app/core/session/signed-in';
import { selectStoreSettings } from '#app/core/settings/selectors';
import { ScreenDimensionService } from '#app/ui/screen/screen-dimension-service';

/** Whether the catalogue shows its products in rows or on cards, as this device remembers it. */
@Service()
export class CatalogView {
  private readonly isWide = inject(ScreenDimensionService).upLg;
  private readonly storeSettings = inject(Store).selectSignal(selectStoreSettings);
  private readonly chosen = signal(localStorage.getItem(StorageKey.catalogView) ?? 'grid');

  readonly offersGrid = computed(
    () => this.isWide() && Boolean(this.storeSettings()?.enableGridViewInCatalog),
  );
  readonly isGrid = computed(() => this.offersGrid() && this.chosen() === 'grid');

  constructor() {
    // The next user of this device has not chosen yet.
    signedOut().subscribe(() => this.chosen.set('grid'));
  }

  choose(view: 'grid' | 'list'): void {
    this.chosen.set(view);
    // Fails where the browser is full, and is only for the next visit.
    localStorage.setItem(StorageKey.catalogView, view);
  }
}
