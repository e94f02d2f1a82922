/*
 * Shows the products sold of one brand in one month, with a selector for the month and a button
 * for each brand. The state is a chain: the data gives the months, the chosen month gives the
 * brands and the chosen family gives the products. Both choices are kept as plain values and
 * looked up again in the current data, so they survive an answer made of new objects.
 */
import { Component, computed, inject, input, linkedSignal } from '@angular/core';
import { TranslatePipe } from '@ngx-translate/core';
import type { TlpProductSales, TlpSalesMonth } from '#app/api/tlp/types';
import { ThumbPipe } from '#app/ui/pipes/asset-paths';
import { SelectComponent } from '#app/ui/select/select';
import { TlpService } from './tlp-service';

/** What was sold of each brand in a month. Another month begins with its first brand. */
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
          (click)="family.set(brand.brandFamily)"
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
  /** The choice outlasts new figures. */
  protected readonly month = linkedSignal<readonly TlpSalesMonth[], number | undefined>({
    source: this.months,
    // The previous value is the month held last, whether picked or set by default. If months 3 and
    // 4 arrive while 4 is held, 4 stays; if only 5 arrives, 5 takes over. Without months it is
    // undefined.
    computation: (months, previous) =>
      (months.find(({ month }) => month === previous?.value) ?? months[0])?.month,
  });
  /**
   * Turns the month's number back into one of the current options for the selector.
   */
  protected readonly selectedMonth = computed(() =>
    this.monthOpts().find(({ value }) => value === this.month()),
  );
  protected readonly brands = computed(
    () => this.months().find(({ month }) => month === this.month())?.brands ?? [],
  );
  protected readonly family = linkedSignal<number | undefined, string | undefined>({
    source: this.month,
    // Ignoring the previous value is what drops the picked brand when the month changes. New
    // figures that keep the month leave the source equal, so this doesn't run and the brand stays.
    computation: () => undefined,
  });
  /**
   * Falls back to the first brand while no family is picked, or when new figures lack the picked
   * one. A month without brands gives undefined, and the product list is then empty.
   */
  protected readonly chosen = computed(
    () => this.brands().find(({ brandFamily }) => brandFamily === this.family()) ?? this.brands()[0],
  );
}
