import { Component } from '@angular/core';
import { RouterLink } from '@angular/router';
import { TranslatePipe } from '@ngx-translate/core';

/** The way on from a page that has nothing to show yet. */
@Component({
  selector: 'kav-new-order-link',
  imports: [RouterLink, TranslatePipe],
  template: `
    <a class="button button--rounded button--common" routerLink="/brands/all">
      <span class="button__caption">{{ 'shared.nav.new-order' | translate }}</span>
    </a>
  `,
})
export class NewOrderLink {}
