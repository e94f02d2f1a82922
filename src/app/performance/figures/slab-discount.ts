/*
 * Offers a pill for each product category and shows how far the chosen one has come on its
 * discount scale. The parent gives the list and shares the choice through a two-way model, so a
 * click on a pill reaches the parent as well. From the choice, `shown` takes the numbers of
 * `slabProgressOf` and writes them in the user's language and format. The template hands that
 * object on to the translated sentences, so its property names are what they can refer to.
 */
import { Component, computed, inject, input, model } from '@angular/core';
import { Store } from '@ngrx/store';
import { TranslatePipe } from '@ngx-translate/core';
import type { CategoryTargetDetail } from '#app/api/orders/statistics';
import { injectTexts } from '#app/core/language/texts';
import { selectCurrencyFormat } from '#app/core/settings/selectors';
import { titleCase } from '#app/core/text/string-helpers';
import { trackingData } from '#app/ui/bem';
import { MarkedText } from '#app/ui/marked-text/marked-text';
import { writeQuantity } from '#app/ui/pipes/quantity-format';
import { slabProgressOf } from './slab-progress';

/** The server's own word for a step of the scale, in the language of the user. */
export const localSlab = (name: string, word: string): string => titleCase(name.replace(/^Slab/, word));

/** The discount of each product category, and what is missing to the next one. */
@Component({
  selector: 'kav-slab-discount',
  imports: [MarkedText, TranslatePipe],
  template: `
    <div class="categories">
      @for (target of targets(); track target.category) {
        <button
          class="pill"
          type="button"
          [attr.aria-pressed]="target.category === current()?.category"
          [attr.data-tracking]="trackingData('button_click', titleCase(target.category), 'Performance Page')"
          [class.pill--active]="target.category === current()?.category"
          (click)="current.set(target)"
        >
          {{ titleCase(target.category) }}
        </button>
      }
    </div>
    @if (shown(); as shown) {
      <p><kav-marked-text text="account.performance.slab-text.title" [values]="shown" /></p>
      <p class="amounts">
        <b>{{ shown.reached }}</b>
        @if (shown.isGrowing) {
          <span>{{ 'account.performance.slab-text.currentSlab-text' | translate: shown.next }}</span>
        }
      </p>
      <span class="track"><span class="bar" [style.inline-size.%]="shown.share"></span></span>
      @if (shown.isGrowing) {
        <p><kav-marked-text text="account.performance.slab-text.nextSlab-text" [values]="shown.next" /></p>
      }
    }
  `,
  styles: `
    .categories,
    .amounts {
      display: flex;
      flex-wrap: wrap;
      justify-content: space-between;
      gap: var(--space-2);
    }
    .categories {
      justify-content: start;
    }
    p {
      margin-block: var(--space-3) var(--space-2);
    }
    .track {
      display: block;
      border-radius: var(--radius-full);
      background: var(--color-sunken);
      overflow: hidden;
    }
    .bar {
      display: block;
      block-size: 0.625rem;
      max-inline-size: 100%;
      border-radius: inherit;
      background: var(--color-accent);
    }
  `,
})
export class SlabDiscount {
  private readonly textOf = injectTexts();
  private readonly format = inject(Store).selectSignal(selectCurrencyFormat);

  readonly targets = input.required<readonly CategoryTargetDetail[]>();
  /**
   * Undefined where there is no target to choose; then only the row of pills is drawn.
   */
  readonly current = model.required<CategoryTargetDetail | undefined>();

  /**
   * A template reaches only the members of its class, so the imported functions are repeated here.
   */
  protected readonly titleCase = titleCase;
  protected readonly trackingData = trackingData;
  protected readonly shown = computed(() => {
    const target = this.current();
    if (!target) return null;
    const progress = slabProgressOf(target);
    const metrics = 'account.performance.metrics.';
    // The unit comes from the target itself and not from a choice on the page: hectolitres for
    // 'HL', crates otherwise.
    const volume = (count: number) =>
      this.textOf(metrics + (progress.isInHectolitres ? 'full-HL' : 'full-Crates'), {
        count: writeQuantity(count, this.format()),
      });
    // With the word 'Stufe', 'Slab 2' turns into 'Stufe 2'. Only a 'Slab' at the very beginning is
    // replaced.
    const word = this.textOf('account.performance.slab');
    // A next discount that the server left out is written as 0.
    const nextDiscount = writeQuantity(target.nextInvoiceDiscount ?? 0, this.format());
    // The spread must come first: `reached` is then replaced by its text, while `share` stays a
    // number for the width of the bar. Growth is tested against null because 0 counts as well: 100
    // of 100 crates leave 0 missing, and the next slab is still shown.
    return {
      ...progress,
      reached: volume(progress.reached),
      slabName: localSlab(target.slabName, word),
      currentSlabDiscount: writeQuantity(target.invoiceDiscount, this.format()),
      isGrowing: progress.remaining !== null,
      next: {
        missing: volume(progress.remaining ?? 0),
        invoiceDiscount: nextDiscount,
        nextInvoiceDiscount: nextDiscount,
        nextSlabName: localSlab(target.nextSlabName ?? '', word),
      },
    };
  });
}
