/*
 * Shows one picture and replaces it with a placeholder when there is no address or loading fails.
 * All of this hangs on one writable signal for the shown address: a new input resets it, an error
 * overwrites it, and a returning network sets it back for another try.
 */
import { booleanAttribute, Component, computed, inject, input, linkedSignal, output } from '@angular/core';
import { takeUntilDestroyed } from '@angular/core/rxjs-interop';
import { TranslatePipe } from '@ngx-translate/core';
import { ServerContact } from '#app/core/http/server-contact';
import { Icon } from '#app/ui/icon/icon';

/**
 * Also serves as a mark: the source set is left out while this address is shown.
 */
const placeholder = '/assets/static/images/product-placeholder.svg';

/** One picture of a product. Its place has its size before the picture comes, and is never left empty. */
@Component({
  selector: 'kav-product-image',
  imports: [Icon, TranslatePipe],
  template: `
    <img
      alt=""
      height="200"
      loading="lazy"
      width="200"
      [attr.srcset]="shownSet()"
      [src]="shown()"
      (error)="showPlaceholder()"
    />
    @if (isImport()) {
      <span class="tag product__import">
        <kav-icon name="world" />
        <span>{{ 'shared.product.import' | translate }}</span>
      </span>
    }
  `,
  host: { class: 'product__image' },
})
export class ProductImage {
  readonly imgURL = input<string | null>();
  /** For dense screens. */
  readonly srcSet = input<string | null>();
  readonly isImport = input(false, { transform: booleanAttribute });
  readonly errorHandle = output<boolean>();

  /**
   * Can be written until the input changes, which then puts the new address in place of any
   * earlier failure.
   */
  protected readonly shown = linkedSignal(() => this.imgURL() || placeholder);
  /**
   * Dropped along with a failed picture; otherwise a dense screen would go on choosing the 2x
   * address over the placeholder.
   */
  protected readonly shownSet = computed(() =>
    this.shown() !== placeholder && this.srcSet() && this.srcSet() !== this.shown()
      ? `${this.srcSet()} 2x`
      : null,
  );

  constructor() {
    // It may have failed for want of a network.
    inject(ServerContact)
      .networkReturned.pipe(takeUntilDestroyed())
      .subscribe(() => this.shown.set(this.imgURL() || placeholder));
  }

  /**
   * Setting the same address again changes nothing, so a placeholder that fails too doesn't start
   * a loop of loading.
   */
  protected showPlaceholder(): void {
    this.errorHandle.emit(true);
    this.shown.set(placeholder);
  }
}
