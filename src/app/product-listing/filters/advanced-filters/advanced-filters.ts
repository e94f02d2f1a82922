/*
 * Joins the filter controls to AdvanceFilterService and to the dialogs that list more options. A
 * dialog is opened through ModalService with its list as data, and its answer comes back through
 * the state of the same service, not as a return value. The constructor listens for that answer
 * and hands it to the filters, which then ask for a search.
 */
import { Component, inject, signal } from '@angular/core';
import { takeUntilDestroyed } from '@angular/core/rxjs-interop';
import { Store } from '@ngrx/store';
import { skip } from 'rxjs';
import { selectOnline } from '#app/core/settings/selectors';
import { ModalId } from '#app/ui/modals/modal-id';
import { ModalService } from '#app/ui/modals/modal-service';
import { ModalComponent } from '#app/ui/modals/modal/modal';
import { ScreenDimensionService } from '#app/ui/screen/screen-dimension-service';
import { ListingSearch } from '../../listing/listing-search';
import { AdvanceFilterService } from '../advance-filter-service';
import { OfferedFilters } from '../offered-filters';
import { BrandStrip } from '../brand-strip/brand-strip';
import { CategoryTabs } from '../category-tabs/category-tabs';
import { AdvanceFilterPanel } from '../panel/advance-filter-panel';
import { QuickFilters } from '../quick-filters/quick-filters';
import { allProducts, CategoryChoice, FilterOptionList, FilterSelection } from '../types';

/**
 * Both dialogs that openList can open. An answer from one that is not named here would be ignored.
 */
const selectionModals: readonly string[] = [ModalId.filterSelectionModal, ModalId.pillSelectionModal];

/** All filters of the advanced mode. The page around it provides their services and searches when they ask. */
@Component({
  selector: 'kav-advanced-filters',
  imports: [AdvanceFilterPanel, BrandStrip, CategoryTabs, ModalComponent, QuickFilters],
  templateUrl: './advanced-filters.html',
  styleUrl: './advanced-filters.css',
})
export class AdvancedFilters {
  private readonly modalService = inject(ModalService);
  private readonly screenDimensionService = inject(ScreenDimensionService);
  protected readonly filters = inject(AdvanceFilterService);
  protected readonly offered = inject(OfferedFilters);
  protected readonly search = inject(ListingSearch);

  protected readonly allProducts = allProducts;
  protected readonly isOnline = inject(Store).selectSignal(selectOnline);
  protected readonly isPanelOpen = signal(false);

  constructor() {
    // The first one is from before.
    this.modalService.modalState$.pipe(skip(1), takeUntilDestroyed()).subscribe((entry) => {
      // An answer is an entry that has closed and carries data. Entries that open, dialogs closed
      // without a choice and those of other features fall through.
      const isAnswer = entry && !entry.isOpened && entry.data && selectionModals.includes(entry.id);
      // The cast is not checked at run time; the id alone vouches for the shape of the data.
      if (isAnswer) this.filters.select(entry.data as FilterSelection);
    });
  }

  protected openCategories(filters: readonly CategoryChoice[]): void {
    // No category is held as null, but the dialog needs an entry to mark, so allProducts stands
    // in. On the way back chooseCategory turns it into null again.
    const activeFilter = [this.filters.choice().category ?? allProducts];
    this.openList({ filterType: 'Product Category', filters, isMultiselect: false, activeFilter });
  }

  protected openList(list: FilterOptionList): void {
    // Read at each opening, so a resized window gets the fitting dialog the next time.
    const isWide = this.screenDimensionService.upLg();
    const id = isWide ? ModalId.filterSelectionModal : ModalId.pillSelectionModal;
    this.modalService.toggleModal(id, true, list);
  }
}
