import { booleanAttribute, Component, inject, input } from '@angular/core';
import { ReactiveFormsModule } from '@angular/forms';
import { RouterLink } from '@angular/router';
import { TranslatePipe } from '@ngx-translate/core';
import { ButtonComponent } from '#app/ui/button/button';
import { Icon } from '#app/ui/icon/icon';
import { InputComponent } from '#app/ui/input/input';
import { CouponState } from './coupon-state';
import { Voucher } from './voucher';

/** Takes the code of a coupon, says what became of it, and offers a voucher where the country has them. */
@Component({
  selector: 'kav-coupon-entry',
  imports: [ButtonComponent, Icon, InputComponent, ReactiveFormsModule, RouterLink, TranslatePipe, Voucher],
  templateUrl: './coupon-entry.html',
  styles: `
    :host {
      display: grid;
      gap: var(--space-2);
      padding-block: var(--space-2);
    }
    .refusal {
      display: flex;
      gap: var(--space-2);
      color: var(--color-wrong);
      font-size: var(--text-s);
      line-height: var(--icon-m);
    }
  `,
})
export class CouponEntry {
  readonly isAllowed = input(false);
  readonly isHidden = input(false);
  readonly pageName = input('');
  /** The panel that the summary of a checkout opens, with buttons of its own. */
  readonly isPanel = input(false, { transform: booleanAttribute });

  protected readonly state = inject(CouponState);
}
