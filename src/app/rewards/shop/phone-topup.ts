/*
 * A form whose parts depend on the product passed in: a top-up shows a phone field and a carrier
 * list, another product shows the phone field only if it requires authentication, and otherwise
 * just the button remains. Signals derived from the product, the control and the chosen carrier
 * decide what is shown and when the button works. A press orders nothing here; it emits the
 * collected data to the parent.
 */
import { Component, computed, inject, input, output, signal } from '@angular/core';
import { toSignal } from '@angular/core/rxjs-interop';
import { FormControl, ReactiveFormsModule, Validators } from '@angular/forms';
import { Store } from '@ngrx/store';
import { TranslatePipe } from '@ngx-translate/core';
import type { RewardProduct } from '#app/api/loyalty/types';
import { selectAuthUser } from '#app/core/auth-state/selectors';
import { selectSettingsData } from '#app/core/settings/selectors';
import { ButtonComponent } from '#app/ui/button/button';
import { controlErrors } from '#app/ui/forms/control-errors';
import { InputComponent } from '#app/ui/input/input';
import { SelectComponent } from '#app/ui/select/select';
import { judgeAs } from '#app/ui/validators/judge-as';
import { toLocalPhone } from './local-phone';
import { PhoneCharge, Redemption } from './redemption';

const phoneLength = 10;

/** Asks which phone a top-up or a voucher is for. Some vouchers need none. */
@Component({
  selector: 'kav-phone-topup',
  imports: [ButtonComponent, InputComponent, ReactiveFormsModule, SelectComponent, TranslatePipe],
  template: `
    @if (hasPhone()) {
      <kav-input
        autocomplete="tel-national"
        inputmode="numeric"
        showErrorIcon
        type="text"
        [caption]="'shared.phone-topup.phone-number' | translate"
        [checked]="!errors()"
        [formControl]="phoneNumber"
        [isSubmitted]="hasChanged() || isMistyped()"
        [patternErrorText]="
          isMistyped()
            ? ('shared.input.phone-number-error-length' | translate: { count: phoneLength })
            : undefined
        "
      />
    }
    @if (isTopup()) {
      <kav-select
        [items]="carriers()"
        [label]="'shared.phone-topup.telco-provider' | translate"
        [placeholder]="'shared.phone-topup.choose-provider' | translate"
        [(selected)]="carrier"
      />
    }
    <kav-button
      buttonType="button"
      modifier="rounded common"
      pageName="Rewards shop"
      [caption]="(isTopup() ? 'shared.phone-topup.topup' : 'rewards.reward.redeem-button') | translate"
      [disabled]="!isComplete() || redemption.isBarred()"
      (kavClick)="topUp()"
    />
  `,
  styles: `
    :host {
      display: grid;
      justify-items: start;
      gap: var(--space-4);
    }
    kav-input,
    kav-select {
      inline-size: min(20rem, 100%);
    }
  `,
})
export class PhoneTopup {
  private readonly settings = inject(Store).selectSignal(selectSettingsData);
  /**
   * Must stand above phoneNumber: field initialisers run in order, and that one reads the user.
   */
  private readonly user = inject(Store).selectSignal(selectAuthUser);
  protected readonly redemption = inject(Redemption);
  protected readonly phoneLength = phoneLength;

  readonly product = input.required<RewardProduct>();
  readonly buttonTopUp = output<PhoneCharge>();

  /**
   * Prefilled once with the user's first phone, so a later change of the user leaves it alone;
   * without a phone it starts empty and fails as required. Angular anchors a pattern given as a
   * string, so nine or eleven digits fail as well.
   */
  protected readonly phoneNumber = new FormControl(toLocalPhone(this.user()?.phones?.[0] ?? ''), {
    nonNullable: true,
    validators: judgeAs(toLocalPhone, [Validators.required, Validators.pattern(`\\d{${phoneLength}}`)]),
  });
  protected readonly carrier = signal<{ name: string; value: string } | null>(null);
  /**
   * Settings write a carrier as value|name: "a1|Alpha" shows Alpha and sends a1, while "a1" or
   * "a1|" shows a1 itself.
   */
  protected readonly carriers = computed(() =>
    (this.settings().topupCarriers ?? []).map((carrier) => {
      const [value = '', name] = carrier.split('|');
      return { value, name: name || value };
    }),
  );

  protected readonly errors = controlErrors(signal(this.phoneNumber));
  /**
   * The initial value is not emitted, so this stays undefined until the first edit. Clearing the
   * field emits an empty string, which still counts as a change.
   */
  private readonly changes = toSignal(this.phoneNumber.valueChanges);
  protected readonly hasChanged = computed(() => this.changes() !== undefined);
  /**
   * Angular's pattern check lets an empty value pass, so this tells wrong input from a missing
   * number.
   */
  protected readonly isMistyped = computed(() => Boolean(this.errors()?.['pattern']));

  protected readonly isTopup = computed(() => this.product().externalProductType === 'Topup');
  protected readonly hasPhone = computed(
    () => this.isTopup() || Boolean(this.product().isRequiredAuthentication),
  );
  /**
   * Errors of a hidden phone field don't count; otherwise an empty control would block a voucher
   * that needs no phone.
   */
  protected readonly isComplete = computed(
    () => (!this.hasPhone() || !this.errors()) && (!this.isTopup() || Boolean(this.carrier())),
  );

  protected topUp(): void {
    this.buttonTopUp.emit({
      phoneNumber: this.hasPhone() ? toLocalPhone(this.phoneNumber.value) : undefined,
      carrier: this.carrier()?.value,
    });
  }
}
