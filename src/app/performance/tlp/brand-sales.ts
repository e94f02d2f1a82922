import { Component, computed, inject, input, linkedSignal } from '@angular/core';
import { TranslatePipe } from '@ngx-translate/core';
import type { TlpProductSales } from '#app/api/tlp/types';
import { ThumbPipe } from '#app/ui/pipes/asset-paths';
import { SelectComponent } from '#app/ui/select/select';
import { TlpService } from './tlp-service';

/** What was sold of each brand in a month. Another month, and other figures, begin with their first brand. */
@Component({
  selector: 'kav-tlp-brand-sales-by-month',
  imports: [SelectComponent, ThumbPipe, TranslatePipe],
  template: `
    @if (showMonthSelector() && monthOpts().length) {
      <kav-select
        [items]="monthOpts()"
        [label]="'account.tlp.brand-sales' | translate"
        [selected]="selectedMonth()"
        (optSelect)="month.set($event.value)"
      />
    }
    <div class="brands" role="group" [attr.aria-label]="'account.tlp.brand-sales' | translate">
      @for (brand of brands(); track $index) {
        <button
          class="pill"
          type="button"
          [attr.aria-pressed]="brand === chosen()"
          [class.pill--active]="brand === chosen()"
          (click)="chosen.set(brand)"
        >
          {{ brand.brandFamily.charAt(0).toUpperCase() + brand.brandFamily.slice(1) }}
        </button>
      }
    </div>
    <ul>
      @for (product of chosen()?.items; track $index) {
        <li class="product">
          <img alt="" [src]="product.imageUrl | thumb: '100x100'" />
          <span>
            {{ product.productName }}
            <span>
              {{ 'account.tlp.actual-volume' | translate }}
              <b>{{ 'account.tlp.cases' | translate: { count: product.salesVolumn } }}</b>
            </span>
          </span>
        </li>
      }
    </ul>
  `,
  styles: `
    .brands {
      display: flex;
      flex-wrap: wrap;
      gap: var(--space-2);
      margin-block: var(--space-3);
    }
    .product {
      display: grid;
      grid-template-columns: 3.5rem 1fr;
      align-items: center;
      gap: var(--space-3);
      padding-block: var(--space-2);
      border-block-end: 1px solid var(--color-line);
    }
    .product > span > span {
      display: block;
      color: var(--color-text-quiet);
    }
    img {
      max-inline-size: 100%;
    }
  `,
})
export class BrandSales {
  private readonly tlpService = inject(TlpService);

  readonly data = input<TlpProductSales>({});
  readonly showMonthSelector = input(true);

  private readonly months = computed(() => this.data().months ?? []);
  protected readonly monthOpts = computed(() =>
    this.months().map(({ month }) => ({ name: this.tlpService.getMonthNameFromNumber(month), value: month })),
  );
  protected readonly month = linkedSignal(() => this.months()[0]?.month);
  protected readonly selectedMonth = computed(() =>
    this.monthOpts().find(({ value }) => value === this.month()),
  );
  protected readonly brands = computed(
    () => this.months().find(({ month }) => month === this.month())?.brands ?? [],
  );
  protected readonly chosen = linkedSignal(() => this.brands()[0]);
}
