import { NgComponentOutlet } from '@angular/common';
import { Component, computed, inject, Type } from '@angular/core';
import { StandingPage } from '#app/core/router-state/standing-page';
import { pathOf } from '#app/core/routing/path-of';
import { CartBar } from './cart-bar';
import { CatalogChangesBar } from './catalog-changes-bar';
import { EmptiesBar } from './empties-bar';
import { ToCartBar } from './to-cart-bar';
import { VouchersBar } from './vouchers-bar';

/** By the beginning of the page's path. Pages without an entry have their next step on them. */
const bars: readonly (readonly [path: string, bar: Type<unknown>])[] = [
  ['/cart', CartBar],
  ['/empties', EmptiesBar],
  ['/brands', ToCartBar],
  ['/promotions', ToCartBar],
  ['/trends', ToCartBar],
  ['/vouchers', VouchersBar],
  ['/distributor/catalog', CatalogChangesBar],
];

/** The next step of the page, under the thumb. For phones: wide pages have room for it. */
@Component({
  selector: 'kav-order-total',
  imports: [NgComponentOutlet],
  template: `<ng-container *ngComponentOutlet="bar()" />`,
})
export class NextStep {
  private readonly url = inject(StandingPage).url;

  protected readonly bar = computed(() => {
    const page = `${pathOf(this.url())}/`;
    return bars.find(([path]) => page.startsWith(`${path}/`))?.[1] ?? null;
  });
}
