import { Component, inject, input } from '@angular/core';
import { Router } from '@angular/router';
import { TranslatePipe } from '@ngx-translate/core';
import { ButtonComponent } from '#app/ui/button/button';
import { CartViewState } from './cart-view';

/** Says that nothing is ordered yet, once that is certain, and begins an order. */
@Component({
  selector: 'kav-empty-cart',
  imports: [ButtonComponent, TranslatePipe],
  template: `
    @if (!view.isKnown()) {
      <div aria-hidden="true" class="waiting">
        <span class="skeleton skeleton--image"></span>
        <span class="skeleton skeleton--text"></span>
        <span class="skeleton skeleton--control"></span>
      </div>
    } @else {
      <section class="empty-state">
        <img
          class="empty-state__image"
          src="/assets/static/images/crate-empties.svg"
          alt=""
          width="160"
          height="160"
        />
        <h2 class="empty-state__title">{{ 'shared.cart-sidebar.empty' | translate }}</h2>
        <p class="empty-state__text">{{ 'shared.cart-sidebar.empty-content' | translate }}</p>
        <kav-button
          buttonType="button"
          modifier="rounded big-font common"
          [pageName]="pageName()"
          [caption]="'shared.nav.new-order' | translate"
          (kavClick)="order()"
        />
      </section>
    }
  `,
  styles: `
    .waiting {
      display: flex;
      align-items: center;
      gap: var(--space-3);
    }
  `,
})
export class EmptyCart {
  private readonly router = inject(Router);
  protected readonly view = inject(CartViewState);

  readonly pageName = input('');

  protected order(): void {
    void this.router.navigateByUrl('/brands/all');
  }
}
