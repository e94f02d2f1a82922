/*
 * Asks for the volume prices of a product's units and draws them in up to two tables: how many
 * base packages the larger units hold, and what each package costs at each tier. The product input
 * is reduced to a list of ids, the ids drive the request, and the answer becomes the signal that
 * the template and the tier labels read. Until a first answer arrives that signal is undefined and
 * nothing is drawn. The first table takes the first product of the answer as its base and gives
 * columns only to those after it, so the order of the products matters.
 */
import { Component, computed, inject, input } from '@angular/core';
import { toObservable, toSignal } from '@angular/core/rxjs-interop';
import { Store } from '@ngrx/store';
import { TranslatePipe } from '@ngx-translate/core';
import { catchError, distinctUntilChanged, EMPTY, map, switchMap } from 'rxjs';
import type { ProductRecord } from '#app/api/catalog/types';
import { ProductService } from '#app/catalog/index';
import { selectCurrencyFormat } from '#app/core/settings/selectors';
import { Icon } from '#app/ui/icon/icon';
import { CurrencyFormatPipe } from '#app/ui/pipes/currency-format';
import { injectPackageCounts, injectPackageNames } from '../package-names';

/** What a unit costs, the more of them are ordered. */
@Component({
  selector: 'kav-volume-pricing',
  imports: [CurrencyFormatPipe, Icon, TranslatePipe],
  template: `
    @if (result(); as result) {
      <details class="volume-pricing" open>
        <summary class="accordion__title">
          <span>{{ 'shared.product.volume-pricing.title' | translate }}</span>
          <kav-icon modifier="accordion__icon" name="arrow-down" />
        </summary>
        @if (result.products.length) {
          @let base = packageName(result.products[0]?.packageType, true);
          <table>
            <thead>
              <tr>
                @for (product of result.products.slice(1); track $index) {
                  <th>
                    {{
                      'shared.product.volume-pricing.per'
                        | translate: { units: base, packageName: packageName(product.packageType) }
                    }}
                  </th>
                }
              </tr>
            </thead>
            <tbody>
              <tr>
                @for (product of result.products.slice(1); track $index) {
                  <td>{{ amountOf(product.basePackagesRatio, result.products[0]?.packageType) }}</td>
                }
              </tr>
            </tbody>
          </table>
        }
        @if (result.priceLists.length) {
          <table>
            <thead>
              <tr>
                <th>{{ 'shared.product.volume-pricing.unit-price' | translate }}</th>
                @for (product of result.products; track $index) {
                  <th>{{ packageName(product.packageType) }}</th>
                }
              </tr>
            </thead>
            <tbody>
              @for (tier of result.priceLists; track $index) {
                <tr>
                  <th>
                    @let isPart = tier.tierPrice < 1;
                    {{
                      'shared.product.volume-pricing.' + (isPart ? 'below' : 'space')
                        | translate: { amount: amountOf(isPart ? 1 : tier.tierPrice, largest()) }
                    }}
                  </th>
                  @for (price of tier.prices; track $index) {
                    <td>{{ price.price | currencyFormat: format() }}</td>
                  }
                </tr>
              }
            </tbody>
          </table>
        }
      </details>
    }
  `,
  styles: `
    table {
      margin-block-end: var(--space-3);
      border-collapse: collapse;
      font-size: var(--text-s);
    }
    th,
    td {
      padding-block: var(--space-1);
      padding-inline-end: var(--space-4);
      border-block-end: 1px solid var(--color-line);
      text-align: start;
    }
    th {
      color: var(--color-text-quiet);
      font-weight: var(--weight-text);
    }
    th::first-letter {
      text-transform: uppercase;
    }
  `,
})
export class VolumePricing {
  private readonly productService = inject(ProductService);
  /**
   * A signal from the store, so the price cells are written anew when the currency format changes.
   */
  protected readonly format = inject(Store).selectSignal(selectCurrencyFormat);
  /**
   * This and the next field are functions that the template calls for each cell; they are obtained
   * here because field initializers run in the injection context.
   */
  protected readonly amountOf = injectPackageCounts();
  protected readonly packageName = injectPackageNames();

  /**
   * Required, so it can't be read during construction. The stream below reads it in an effect,
   * which runs once the input is bound.
   */
  readonly product = input.required<ProductRecord>();

  /**
   * A product with units 7 and 8 asks for [7, 8], one without units for its own id alone. A new
   * record with the same ids in the same order asks nothing. The switch drops a pending answer
   * once the ids change. The catch sits on the inner request: on the outer stream, one failure
   * would end it, and later products would get no prices.
   */
  protected readonly result = toSignal(
    toObservable(this.product).pipe(
      map(({ id, unitsOfMeasure }) =>
        unitsOfMeasure?.length ? unitsOfMeasure.map((unit) => unit.id) : [id],
      ),
      // The quantity changes the record, not its prices.
      distinctUntilChanged((before, now) => before.join() === now.join()),
      // Without the table the product can be ordered all the same.
      switchMap((ids) => this.productService.getProductVolumetricPrice(ids).pipe(catchError(() => EMPTY))),
    ),
  );
  /**
   * The tiers are counted in the package of the last product in the answer. A tier of 3 reads as 3
   * of that package; one of 0.5 takes the "below" text with the amount 1. Undefined while there is
   * no answer or it has no products.
   */
  protected readonly largest = computed(() => this.result()?.products.at(-1)?.packageType);
}
