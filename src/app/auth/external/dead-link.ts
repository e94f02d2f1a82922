import { Component, input } from '@angular/core';
import { RouterLink } from '@angular/router';
import { TranslatePipe } from '@ngx-translate/core';
import { StatusPage } from '#app/ui/status-page/status-page';

/** Says that a link from outside leads nowhere, and offers another way. `texts` begins the keys of its texts. */
@Component({
  selector: 'kav-dead-link',
  imports: [RouterLink, StatusPage, TranslatePipe],
  template: `
    <kav-status-page [texts]="texts()">
      <a class="button button--common button--rounded" [routerLink]="to()">{{
        texts() + 'button' | translate
      }}</a>
    </kav-status-page>
  `,
})
export class DeadLink {
  readonly texts = input.required<string>();
  readonly to = input.required<string>();
}
