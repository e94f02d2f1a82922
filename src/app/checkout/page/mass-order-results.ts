/*
 * Lists the outcome of a mass order in two blocks, the refused purchase orders first as an alert,
 * then the placed ones as a status with a link to each order. A block appears only if it has
 * entries, so a partly refused upload shows both. The lists are read from MassOrder, and nothing
 * is changed here.
 */
import { Component, inject } from '@angular/core';
import { RouterLink } from '@angular/router';
import { TranslatePipe } from '@ngx-translate/core';
import { trackingData } from '#app/ui/bem';
import { Icon } from '#app/ui/icon/icon';
import { MassOrder } from '../placing/mass-order';

/** What has become of each purchase order of an uploaded cart. */
@Component({
  selector: 'kav-mass-order-results',
  imports: [Icon, RouterLink, TranslatePipe],
  template: `
    @if (massOrder.refused().length) {
      <section role="alert">
        <h3>{{ 'cart.summary-page.place-order-error-title' | translate }}</h3>
        <p>{{ 'cart.summary-page.place-order-error-desc' | translate }}</p>
        <ul class="results">
          @for (result of massOrder.refused(); track result.purchaseOrderNumber) {
            <li class="results__one results__one--refused">
              <kav-icon name="order-error" />
              <b>{{ result.purchaseOrderNumber }}</b>
              <span>{{
                result.reasons.join(' ') || ('shared.mass-order.place-order-error' | translate)
              }}</span>
            </li>
          }
        </ul>
      </section>
    }
    @if (massOrder.placed().length) {
      <section role="status">
        <h3>{{ 'cart.summary-page.placed-orders' | translate }}</h3>
        <p>{{ 'cart.summary-page.placed-order-desc' | translate }}</p>
        <ul class="results">
          @for (result of massOrder.placed(); track result.purchaseOrderNumber) {
            <li class="results__one">
              <kav-icon name="confirmed-delivery.tick" />
              <b>{{ result.purchaseOrderNumber }}</b>
              <a [attr.data-tracking]="tracking" [routerLink]="['/orders', result.number]">
                {{ 'cart.thank-you-page.view-order' | translate }}
              </a>
            </li>
          }
        </ul>
      </section>
    }
  `,
  styleUrl: './mass-order-results.css',
})
export class MassOrderResults {
  /**
   * Reasons of a refusal are joined by a space, so 'A' and 'B' read 'A B'; with no reasons the
   * join is empty and a general text takes its place. Rows are tracked by purchase order number,
   * which therefore has to be unique within each list.
   */
  protected readonly massOrder = inject(MassOrder);
  /**
   * Shared by the links of all rows: it tells what kind of link was clicked, not which order.
   */
  protected readonly tracking = trackingData('link_click', 'View Order Details', 'Thank You Page');
}
