import {
  afterRenderEffect,
  Component,
  ElementRef,
  inject,
  input,
  model,
  output,
  signal,
  viewChild,
} from '@angular/core';
import { takeUntilDestroyed } from '@angular/core/rxjs-interop';
import { TranslatePipe } from '@ngx-translate/core';
import { catchError, EMPTY, map, of, Subject, switchMap } from 'rxjs';
import type { Product } from '#app/api/catalog/types';
import { CatalogService } from '#app/catalog/index';
import { FeaturesService } from '#app/core/features/features-service';
import { ClickOutside } from '#app/ui/click-outside/click-outside';
import { floatAt } from '#app/ui/float/float-at';
import { Icon } from '#app/ui/icon/icon';

/** Finds a product of an order's distributor by its name, to add it while the order is edited. */
@Component({
  selector: 'kav-search-distr',
  imports: [Icon, TranslatePipe],
  templateUrl: './light-search.html',
  hostDirectives: [{ directive: ClickOutside, outputs: ['kavClickOutside'] }],
  host: { '(kavClickOutside)': 'isOpen.set(false)' },
})
export class LightSearch {
  private readonly catalogService = inject(CatalogService);
  private readonly asksForStore = inject(FeaturesService).StoreIsRequiredForOutlet;
  private readonly field = viewChild.required<ElementRef<HTMLElement>>('field');
  private readonly list = viewChild<ElementRef<HTMLElement>>('list');
  private readonly searches = new Subject<string>();

  readonly model = model('');
  /** Whose catalogue is searched. */
  readonly ffcId = input<string>();
  readonly foundedItems = output<Product[]>();
  readonly selectItem = output<Product>();

  protected readonly items = signal<Product[]>([]);
  protected readonly isOpen = signal(false);
  /** Why there is nothing to choose, as a key. */
  protected readonly note = signal('');

  constructor() {
    // Only the answer to the latest text counts; an empty text drops the one that is still under way.
    this.searches
      .pipe(
        switchMap((text) => (text ? this.find(text) : EMPTY)),
        takeUntilDestroyed(),
      )
      .subscribe((found) => {
        if (!found) return this.note.set('order-history.search-failed');
        this.foundedItems.emit(found);
        this.items.set(found);
        this.isOpen.set(found.length > 0);
        if (!found.length) this.note.set('order-history.search-empty');
      });
    afterRenderEffect((onCleanup) => {
      const list = this.list()?.nativeElement;
      if (list) onCleanup(floatAt(this.field().nativeElement, list, { side: 'below', align: 'start' }));
    });
  }

  protected search(text: string): void {
    this.isOpen.set(false);
    this.note.set('');
    this.model.set(text);
    this.searches.next(text.trim());
  }

  protected choose(product: Product): void {
    this.isOpen.set(false);
    this.model.set(product.name);
    this.searches.next('');
    this.selectItem.emit(product);
  }

  /** Enter takes the product that is found alone, and searches again after a failure. */
  protected submit(event: Event): void {
    event.preventDefault();
    if (this.note()) return this.search(this.model());
    const [only, ...others] = this.isOpen() ? this.items() : [];
    if (only && !others.length) this.choose(only);
    else this.isOpen.set(false);
  }

  private find(text: string) {
    return this.catalogService.lightProductSearch(text, this.asksForStore ? undefined : this.ffcId()).pipe(
      map(({ items }) => items),
      catchError(() => of(null)),
    );
  }
}
