import { Component, input } from '@angular/core';
import { TranslatePipe } from '@ngx-translate/core';
import { ButtonComponent } from '#app/ui/button/button';
import { EmptyState } from '#app/ui/empty-state/empty-state';
import { ComingPage } from './coming-page';
import { EndOfList } from './end-of-list';
import { PagedList } from './paged-list';

/** What stands below a list: its next page, or why there is none. */
@Component({
  selector: 'kav-list-end',
  imports: [ButtonComponent, ComingPage, EmptyState, EndOfList, TranslatePipe],
  template: `
    @if (list().hasFailed()) {
      <kav-empty-state
        text="order.orders-page.failed-text"
        title="order.orders-page.failed"
        [hasFailed]="true"
      >
        <kav-button
          buttonType="button"
          modifier="rounded bordered"
          [caption]="'order.orders-page.try-again' | translate"
          (kavClick)="list().next()"
        />
      </kav-empty-state>
    } @else if (list().isEmpty()) {
      <kav-empty-state text="shared.order-list.empty.text" title="shared.order-list.empty.title" />
    } @else if (list().hasMore()) {
      <div kavEndOfList (reached)="list().next()"></div>
    } @else if (list().isGrowing()) {
      <kav-coming-page />
    }
  `,
})
export class ListEnd {
  readonly list = input.required<PagedList<unknown>>();
}
