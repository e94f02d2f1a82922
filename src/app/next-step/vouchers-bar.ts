/*
 * Leads from the vouchers back to the cart. Nothing is projected into the bar, so the place for
 * the sum stays empty.
 */
import { Component, inject } from '@angular/core';
import { Router } from '@angular/router';
import { TranslatePipe } from '@ngx-translate/core';
import { Bar } from './bar';

@Component({
  selector: 'kav-vouchers-bar',
  imports: [Bar, TranslatePipe],
  template: `
    <kav-bar
      [caption]="'catalog.vouchers.back-to-basket' | translate"
      (pressed)="router.navigateByUrl('/cart')"
    />
  `,
})
export class VouchersBar {
  protected readonly router = inject(Router);
}
