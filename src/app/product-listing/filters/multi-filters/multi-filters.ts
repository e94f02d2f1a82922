/*
 * Walks the user through the category tree and collects a draft filter of category, product types
 * and a switch. Every move goes through one stream, which fetches the types of a leaf and then
 * updates the whole view at once. The filter from the store is read once at the start and used to
 * restore the earlier ticks. Changes stay in local signals until applying emits them, followed by
 * the request to close.
 */
import { Component, computed, inject, output, signal } from '@angular/core';
import { takeUntilDestroyed } from '@angular/core/rxjs-interop';
import { Store } from '@ngrx/store';
import { TranslatePipe } from '@ngx-translate/core';
import { catchError, map, Observable, of, Subject, switchMap } from 'rxjs';
import type { Category, ProductTypeCount } from '#app/api/catalog/types';
import {
  CatalogService,
  type MultiFilter,
  selectIsMultiFilterActive,
  selectMultiFilter,
} from '#app/catalog/index';
import { CheckboxComponent } from '#app/ui/checkbox/checkbox';
import { FailedLoad } from '#app/ui/empty-state/failed-load';
import { Icon } from '#app/ui/icon/icon';
import { SwitchComponent } from '#app/ui/switch/switch';
import { FilterActions } from '../filter-actions';

/** Looks through the whole tree; a category comes before those below it. */
function findCategory(tree: readonly Category[], id: string | null | undefined): Category | null {
  if (!id) return null;
  for (const category of tree) {
    // Depth first: a whole branch is searched before the next sibling.
    const found = category.id === id ? category : findCategory(category.childCategories, id);
    if (found) return found;
  }
  return null;
}

/** Narrows the list to a category and to some of its product types. Nothing counts before "Apply". */
@Component({
  selector: 'kav-multi-filters',
  imports: [CheckboxComponent, FailedLoad, FilterActions, Icon, SwitchComponent, TranslatePipe],
  templateUrl: './multi-filters.html',
  styleUrl: './multi-filters.css',
})
export class MultiFilters {
  private readonly catalogService = inject(CatalogService);
  private readonly store = inject(Store);
  /**
   * The second call reads the signal once, so this is a snapshot: later changes in the store do
   * not disturb an open dialog.
   */
  private readonly applied = this.store.selectSignal(selectMultiFilter)();

  readonly applyFilter = output<MultiFilter>();
  readonly closed = output();

  protected readonly state = signal<'loading' | 'failed' | 'loaded'>('loading');
  private readonly tree = signal<readonly Category[]>([]);
  /**
   * Carries each category the user moves to, or null for the top of the tree.
   */
  private readonly steps = new Subject<Category | null>();
  /** Where the user stands in the tree; null above it. */
  protected readonly category = signal<Category | null>(null);
  /**
   * Null for a category at the top, which has no parent id, and that is also the step back to the
   * whole tree.
   */
  protected readonly parent = computed(() => findCategory(this.tree(), this.category()?.parentId));
  protected readonly children = computed(() => this.category()?.childCategories ?? this.tree());
  /** Kinds of products, which only a category without others below it has. */
  protected readonly types = signal<readonly ProductTypeCount[]>([]);
  protected readonly productCount = computed(() => this.types().reduce((sum, { count }) => sum + count, 0));
  /**
   * Also true for an empty list, as `every` is.
   */
  protected readonly hasEveryType = computed(() => this.types().every(({ isSelected }) => isSelected));
  protected readonly isSoldByBrevanto = signal(this.applied.isSoldByBrevanto);
  /** For "Apply", which gives up a cleared category too, unless something has been ticked in it since. */
  private readonly categoryToApplyId = signal<string | null>(null);
  protected readonly filtersChanged = signal(false);
  protected readonly canClearAll = signal(this.store.selectSignal(selectIsMultiFilterActive)());

  constructor() {
    // Errors are caught inside the inner stream. Caught further out, the first failure would end
    // the subscription and later steps would do nothing. Each answer becomes a function, so that
    // success and failure share one subscriber.
    this.steps
      .pipe(
        // The last step counts, whichever answer comes last.
        switchMap((category) =>
          this.typesOf(category).pipe(
            map((types) => () => this.standOn(category, types)),
            catchError(() => of(() => this.state.set('failed'))),
          ),
        ),
        takeUntilDestroyed(),
      )
      .subscribe((show) => show());
    this.load();
  }

  /**
   * Serves the first load and a retry alike; a retry starts again at the applied category, not
   * where the user stood.
   */
  protected load(): void {
    this.state.set('loading');
    this.catalogService.getCategoryTree().subscribe({
      next: (tree) => {
        // The tree has to be set before the step, because the parent and the children shown are
        // looked up in it.
        this.tree.set(tree);
        this.enter(findCategory(tree, this.applied.categoryId));
      },
      error: () => this.state.set('failed'),
    });
  }

  protected enter(category: Category | null): void {
    this.steps.next(category);
  }

  /**
   * Compares by identity, so it needs the very object from the current list; each change replaces
   * these objects with copies.
   */
  protected toggleType(type: ProductTypeCount): void {
    this.changeTypes((one) => (one === type ? !one.isSelected : one.isSelected));
  }

  /**
   * Ticks all types unless all are ticked already, in which case it unticks them.
   */
  protected toggleEveryType(): void {
    const isSelected = !this.hasEveryType();
    this.changeTypes(() => isSelected);
  }

  protected toggleSoldBy(isOn: boolean): void {
    this.isSoldByBrevanto.set(isOn);
    this.noteChange(this.category());
  }

  protected clearAll(): void {
    this.changeTypes(() => false);
    this.isSoldByBrevanto.set(false);
    // Has to come last: `changeTypes` has just noted the current category, and this replaces it
    // with none. The user still stands in that category, so a later tick brings it back.
    this.noteChange(null);
  }

  protected apply(): void {
    // An empty list of types stands for the category as a whole.
    const filter: MultiFilter = {
      categoryId: this.categoryToApplyId(),
      selectedTypes: this.types().flatMap(({ isSelected, label }) => (isSelected ? label : [])),
      isSoldByBrevanto: this.isSoldByBrevanto(),
    };
    this.applyFilter.emit(filter);
    this.closed.emit();
  }

  /**
   * Only a leaf asks the service; other steps get an empty list at once.
   */
  private typesOf(category: Category | null): Observable<ProductTypeCount[]> {
    return category && !category.childCategories.length
      ? this.catalogService.getProductTypesByCategoryId(category.id)
      : of([]);
  }

  /**
   * Shows a category once its types are known. If "cans" was applied with ["cans 1"], returning
   * there ticks just that type; in other categories the flags that came with the types are kept.
   */
  private standOn(category: Category | null, types: ProductTypeCount[]): void {
    const { categoryId, isSoldByBrevanto, selectedTypes } = this.applied;
    const isApplied = category?.id === categoryId;
    const isChosen = ({ label, isSelected }: ProductTypeCount) =>
      isApplied && selectedTypes.length ? selectedTypes.includes(label) : isSelected;
    this.types.set(types.map((type) => ({ ...type, isSelected: isChosen(type) })));
    // The switch is restored in the applied category and turned off in another one, but a step
    // without types leaves it alone.
    if (types.length) this.isSoldByBrevanto.set(isApplied && isSoldByBrevanto);
    this.category.set(category);
    this.categoryToApplyId.set(category?.id ?? null);
    // Moving to another category is a change in itself, so it can be applied without a tick;
    // opening on the applied one is not.
    if (category && !isApplied) this.filtersChanged.set(true);
    this.state.set('loaded');
  }

  /**
   * Replaces the list and its records instead of editing them, so that the signal notices the
   * change.
   */
  private changeTypes(isSelected: (type: ProductTypeCount) => boolean | undefined): void {
    this.types.update((types) => types.map((type) => ({ ...type, isSelected: isSelected(type) })));
    this.noteChange(this.category());
  }

  /** Nothing stays chosen without a category. */
  private noteChange(category: Category | null): void {
    this.filtersChanged.set(true);
    this.categoryToApplyId.set(category?.id ?? null);
    this.canClearAll.set(category !== null);
  }
}
