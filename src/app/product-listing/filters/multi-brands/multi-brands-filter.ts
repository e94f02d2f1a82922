/*
 * Lets the user tick brands in a draft that is separate from the selection the parent passes in.
 * Each tick replaces the draft and enables "Apply"; applying emits the draft and then asks to be
 * closed. The parent has to store the emitted names and remove the dialog, as the component does
 * neither.
 */
import { Component, computed, input, linkedSignal, output, signal } from '@angular/core';
import { TranslatePipe } from '@ngx-translate/core';
import type { BrandGroup } from '#app/api/catalog/types';
import { CheckboxComponent } from '#app/ui/checkbox/checkbox';
import { BrandLogo } from '../../brands-page/brand-logo';
import { FilterSection } from '../panel/filter-section';
import { FilterActions } from '../filter-actions';

/** Chooses the brands whose products the list shows. Nothing counts before "Apply". */
@Component({
  selector: 'kav-multi-brands-filter',
  imports: [BrandLogo, CheckboxComponent, FilterActions, FilterSection, TranslatePipe],
  template: `
    <div class="modal__head">
      <h2 class="modal__title">{{ 'shared.multi-filters.title' | translate }}</h2>
    </div>
    <div class="modal__content">
      <kav-filter-section
        [heading]="'shared.multi-filters.brands-title' | translate: { count: brands().length }"
      >
        <div class="brands">
          @for (brand of rows(); track brand.name) {
            <kav-checkbox [isChecked]="brand.isSelected" (statusChanged)="select(brand.name, $event)">
              <span class="brand">
                {{ brand.name }}
                @if (brand.imageUrl) {
                  <kav-brand-logo class="logo" [brand]="brand" />
                }
              </span>
            </kav-checkbox>
          }
        </div>
      </kav-filter-section>
    </div>
    <kav-filter-actions [canApply]="hasChanges()" (applied)="apply()" (cleared)="change([])" />
  `,
  styles: `
    .brands {
      display: grid;
    }
    .brand {
      display: flex;
      align-items: center;
      gap: var(--space-3);
    }
    .logo {
      inline-size: 5rem;
      min-block-size: 0;
      block-size: 1.5rem;
      padding: 0;
      border: 0;
      color: transparent;
    }
  `,
})
export class MultiBrandsFilter {
  readonly brands = input.required<readonly BrandGroup[]>();
  readonly selectedBrandGroupNames = input.required<readonly string[]>();
  readonly applyFilter = output<{ brandGroups: readonly string[] }>();
  readonly closed = output();

  /**
   * Ticks overwrite this draft locally; when the parent passes in another selection, the draft
   * starts again from that.
   */
  private readonly selected = linkedSignal(() => this.selectedBrandGroupNames());
  /**
   * Set by the first change and not taken back: ticking a brand and unticking it again leaves
   * "Apply" enabled.
   */
  protected readonly hasChanges = signal(false);
  protected readonly rows = computed(() =>
    this.brands().map((brand) => ({ ...brand, isSelected: this.selected().includes(brand.name) })),
  );

  /**
   * The name is removed before it is added, so it cannot occur twice: ticking B in [A, B] gives
   * [A, B], and ticking A gives [B, A].
   */
  protected select(name: string, isSelected: boolean): void {
    const others = this.selected().filter((other) => other !== name);
    this.change(isSelected ? [...others, name] : others);
  }

  /**
   * Both the checkboxes and the clear button come through here; clearing passes an empty list,
   * which still has to be applied.
   */
  protected change(selected: readonly string[]): void {
    this.selected.set(selected);
    this.hasChanges.set(true);
  }

  /**
   * The selection goes out before the request to close, so the parent has it by the time it
   * removes the dialog.
   */
  protected apply(): void {
    this.applyFilter.emit({ brandGroups: this.selected() });
    this.closed.emit();
  }
}
