/*
 * Shows that orders failed to load, with a button to try again. It does not load anything: the
 * button only emits tryAgain, and the parent has to ask for the orders and take this component
 * away once they arrive.
 */
import { Component, output } from '@angular/core';
import { TranslatePipe } from '@ngx-translate/core';
import { ButtonComponent } from '#app/ui/button/button';
import { EmptyState } from '#app/ui/empty-state/empty-state';

/** Stands in the place of orders that did not arrive. */
@Component({
  selector: 'kav-orders-failure',
  imports: [ButtonComponent, EmptyState, TranslatePipe],
  template: `
    <kav-empty-state text="order.orders-page.failed-text" title="order.orders-page.failed" [hasFailed]="true">
      <kav-button
        buttonType="button"
        modifier="rounded bordered"
        pageName="Orders"
        [caption]="'order.orders-page.try-again' | translate"
        (kavClick)="tryAgain.emit()"
      />
    </kav-empty-state>
  `,
})
export class OrdersFailure {
  readonly tryAgain = output();
}
