import {
  afterRenderEffect,
  Component,
  computed,
  effect,
  ElementRef,
  inject,
  input,
  signal,
  viewChild,
} from '@angular/core';
import { TranslatePipe } from '@ngx-translate/core';
import type { Product } from '#app/api/catalog/types';
import { LightSearch } from '#app/order-history/index';
import { QuantityInput } from '#app/products/index';
import { ButtonComponent } from '#app/ui/button/button';
import { OrderEdit } from './order-edit';

/** Puts another product of the same distributor into the order that is edited. */
@Component({
  selector: 'kav-add-product',
  imports: [ButtonComponent, LightSearch, QuantityInput, TranslatePipe],
  template: `
    <kav-search-distr [ffcId]="depotId()" [(model)]="text" (selectItem)="found.set($event)" />
    <kav-quantity-input
      [id]="product()?.productId"
      [name]="product()?.name"
      [productId]="product()?.productId"
      [quantity]="packages()"
      [resetCount]="cleared()"
      [sku]="product()?.sku"
      (addToCart)="packages.set($event.quantity)"
      (removeFromCart)="packages.set(0)"
      (sendChangeQuantity)="packages.set($event.quantity)"
    />
    <kav-button
      buttonType="button"
      modifier="rounded bordered"
      pageName="Orders"
      [caption]="'shared.modals.order.add' | translate"
      [disabled]="!isReady() || edit.isSaving()"
      (kavClick)="add()"
    />
  `,
  styles: `
    :host {
      display: flex;
      flex-wrap: wrap;
      align-items: center;
      gap: var(--space-3);
      padding-block: var(--space-4);
      border-block-end: 1px solid var(--color-line);
    }
    kav-search-distr {
      flex: 1;
      min-inline-size: 0;
    }
    kav-button {
      margin-inline-start: auto;
    }
    @media (max-width: 575.98px) {
      kav-search-distr {
        flex-basis: 100%;
      }
    }
  `,
})
export class AddProduct {
  protected readonly edit = inject(OrderEdit);

  readonly depotId = input<string>();

  protected readonly text = signal('');
  protected readonly found = signal<Product | null>(null);
  /** The product that was found, as long as the field names it: who types another name wants another product. */
  protected readonly product = computed(() => (this.found()?.name === this.text() ? this.found() : null));
  protected readonly packages = signal(0);
  protected readonly cleared = signal<{ quantity: number } | null>(null);
  private readonly field = viewChild.required(QuantityInput);
  /** A number counts while it is typed, too: the press that follows may be the one that adds it. */
  protected readonly isReady = computed(() => this.product() !== null && this.field().number() > 0);

  constructor() {
    effect((onCleanup) => {
      // Also a name that was only typed: whoever saves the order would miss the product there.
      if (!this.text().trim() || !this.field().number()) return;
      const add = this.isReady() ? () => this.add() : null;
      this.edit.joining.set({ add, forget: () => this.clear() });
      onCleanup(() => this.edit.joining.set(null));
    });
    const { nativeElement } = inject<ElementRef<HTMLElement>>(ElementRef);
    afterRenderEffect(() => {
      // On a phone, the dialog's foot lies over what was picked, and with a number there it says more, and grows.
      if (this.edit.joining() ?? this.product()) nativeElement.scrollIntoView({ block: 'nearest' });
    });
  }

  protected add(): void {
    const product = this.product();
    if (!product) return;
    this.edit.addProduct(product, this.field().number());
    this.clear();
  }

  private clear(): void {
    this.text.set('');
    this.found.set(null);
    this.packages.set(0);
    this.cleared.set({ quantity: 0 });
  }
}
