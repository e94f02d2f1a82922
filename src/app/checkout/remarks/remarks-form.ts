import { Component, computed, effect, inject, OnDestroy, untracked } from '@angular/core';
import { takeUntilDestroyed, toSignal } from '@angular/core/rxjs-interop';
import { FormControl, FormGroup, ReactiveFormsModule } from '@angular/forms';
import { createSelector, Store } from '@ngrx/store';
import { TranslatePipe } from '@ngx-translate/core';
import { map, startWith } from 'rxjs';
import { cartRemarksEdit } from '#app/cart/index';
import { selectAuthUser } from '#app/core/auth-state/selectors';
import { ConfigurationService } from '#app/core/config/configuration-service';
import { FeaturesService } from '#app/core/features/features-service';
import { selectSettingsData } from '#app/core/settings/selectors';
import { leftToRight } from '#app/core/text/string-helpers';
import { InputComponent } from '#app/ui/input/input';
import {
  compactPhone,
  isNumberBehindPrefix,
  readPhoneFormats,
  withoutPrefix,
  withPrefix,
} from '#app/ui/phone-number/phone-number';
import { phoneNumberHints } from '#app/ui/phone-number/phone-number-hints';
import { StringLengthInformerComponent } from '#app/ui/string-length-informer/string-length-informer';
import { asksForOrderNumber, selectOrderSituation } from '../placing/obstacles';
import { CheckoutOrder } from '../placing/checkout-order';

const phonePrefix = '+84';
const longestOrderNumber = 512;
const longestComment = 2048;

const selectSurroundings = createSelector(
  selectOrderSituation,
  selectAuthUser,
  selectSettingsData,
  (situation, user, { phoneNumberFormats }) => ({ situation, user, phoneNumberFormats }),
);

/** What the customer adds to his order. It reaches the order with each letter, so that no press comes too early. */
@Component({
  selector: 'kav-remarks-form',
  imports: [InputComponent, ReactiveFormsModule, StringLengthInformerComponent, TranslatePipe],
  template: `
    <form class="remarks" novalidate [formGroup]="remarksForm" (submit)="$event.preventDefault()">
      @if (asksForPhone) {
        <kav-input
          formControlName="receiverPhoneNumber"
          inputmode="tel"
          [caption]="('cart.receiver-phone-number' | translate) + ' (' + phonePrefix + ')'"
          [hint]="isPhoneWrong() ? phoneHint() : undefined"
        />
      }
      @if (asksForNumber()) {
        <div>
          <kav-input
            formControlName="purchaseOrderNumber"
            [caption]="'cart.remarks.po-number' | translate"
            [maxlength]="limits().orderNumber"
            [required]="isNumberRequired()"
          />
          @if (limits().orderNumber < longestOrderNumber) {
            <kav-string-length-informer
              [maxLength]="limits().orderNumber"
              [value]="written().purchaseOrderNumber"
            />
          }
        </div>
      }
      @if (!settings().hideCommentOnCheckoutPage) {
        <div>
          <kav-input
            formControlName="comment"
            [caption]="'cart.remarks.comment' | translate"
            [maxlength]="limits().comment"
          />
          @if (limits().comment < longestComment) {
            <kav-string-length-informer [maxLength]="limits().comment" [value]="written().comment" />
          }
        </div>
      }
    </form>
  `,
  styles: `
    .remarks {
      display: grid;
      gap: var(--space-4);
    }
  `,
})
export class RemarksForm implements OnDestroy {
  private readonly isVietnam = inject(ConfigurationService).getCurrentConfiguration() === 'VN';
  private readonly checkoutOrder = inject(CheckoutOrder);
  private readonly store = inject(Store);
  private readonly surroundings = this.store.selectSignal(selectSurroundings);

  protected readonly phonePrefix = leftToRight(phonePrefix);
  protected readonly longestOrderNumber = longestOrderNumber;
  protected readonly longestComment = longestComment;
  protected readonly asksForPhone = inject(FeaturesService).ShowReceiverPhoneNumberAtCheckOutPage;
  protected readonly remarksForm = new FormGroup({
    purchaseOrderNumber: new FormControl('', { nonNullable: true }),
    comment: new FormControl('', { nonNullable: true }),
    receiverPhoneNumber: new FormControl('', { nonNullable: true }),
  });
  protected readonly written = toSignal(
    this.remarksForm.valueChanges.pipe(
      startWith(null),
      map(() => this.remarksForm.getRawValue()),
    ),
    { requireSync: true },
  );

  protected readonly settings = computed(() => this.surroundings().situation.settings ?? {});
  protected readonly asksForNumber = computed(() => asksForOrderNumber(this.surroundings().situation));
  protected readonly isNumberRequired = computed(() => Boolean(this.settings().purchaseOrderNumberRequired));
  protected readonly limits = computed(() => ({
    orderNumber: this.settings().purchaseOrderNumberMaximumLength || longestOrderNumber,
    comment: this.settings().orderCommentMaximumLength || longestComment,
  }));

  /** In Vietnam the outlet has a phone, elsewhere the person who orders. */
  private readonly knownPhone = computed(() => {
    const { situation, user } = this.surroundings();
    const ofOutlet = this.isVietnam && situation.outlet?.addresses?.[0]?.phone;
    return withoutPrefix(phonePrefix, ofOutlet || user?.phones?.[0] || '');
  });
  private readonly phone = computed(() => compactPhone(this.written().receiverPhoneNumber));
  private readonly phoneFormats = computed(() => readPhoneFormats(this.surroundings().phoneNumberFormats));
  protected readonly isPhoneWrong = computed(
    () =>
      this.asksForPhone && this.phone() !== '' && !isNumberBehindPrefix(this.phone(), this.phoneFormats()),
  );
  private readonly phoneHints = phoneNumberHints(this.phoneFormats, true);
  protected readonly phoneHint = computed(() => this.phoneHints().join(' · '));

  constructor() {
    const { comment, purchaseOrderNumber, receiverPhoneNumber } = this.remarksForm.controls;
    const { remarks } = this.surroundings().situation;
    comment.setValue(remarks?.comment ?? '');
    purchaseOrderNumber.setValue(remarks?.purchaseOrderNumber ?? '');
    for (const [field, control] of Object.entries({ comment, purchaseOrderNumber })) {
      control.valueChanges
        .pipe(takeUntilDestroyed())
        .subscribe((value) => this.store.dispatch(cartRemarksEdit({ field: field as 'comment', value })));
    }
    if (!this.asksForPhone) return;
    if (remarks?.receiverPhoneNumber !== undefined) {
      receiverPhoneNumber.setValue(withoutPrefix(phonePrefix, remarks.receiverPhoneNumber));
      receiverPhoneNumber.markAsDirty();
    }
    effect(() => {
      const phone = this.knownPhone();
      if (!receiverPhoneNumber.dirty) receiverPhoneNumber.setValue(phone);
    });
    effect(() => {
      const number = this.phone();
      const isWrong = this.isPhoneWrong();
      untracked(() => {
        this.checkoutOrder.isPhoneWrong.set(isWrong);
        const value = number && withPrefix(phonePrefix, number);
        if (!isWrong) this.store.dispatch(cartRemarksEdit({ field: 'receiverPhoneNumber', value }));
      });
    });
  }

  ngOnDestroy(): void {
    this.checkoutOrder.isPhoneWrong.set(false);
  }
}
