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
  `,
  host: { class: 'modal__foot' },
})
export class PortalFoot {
  protected readonly handled = inject(HandledOrder);
}
