import { Component, inject } from '@angular/core';
import { TranslatePipe } from '@ngx-translate/core';
import { ButtonComponent } from '#app/ui/button/button';
import { HandledOrder } from './handled-order';

/** What can be done with the order now. */
@Component({
  selector: 'kav-portal-foot',
  imports: [ButtonComponent, TranslatePipe],
  templateUrl: './portal-foot.html',
  styles: `
    :host:empty {
      display: none;
    }
    .hint {
      align-self: center;
      margin-inline-end: auto;
    }
    @media (max-width: 575.98px) {
      .hint {
        flex-basis: 100%;
      }
    }
  `,
  host: { class: 'modal__foot' },
})
export class PortalFoot {
  protected readonly handled = inject(HandledOrder);
}
