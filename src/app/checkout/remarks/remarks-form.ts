/*
 * Binds three text fields to OrderRemarks, which holds the texts and outlives the form. Typing
 * goes from the control through valueChanges into `write`; what the service then shows comes back
 * through one effect per field, so a proposed or restored text reaches the input the same way.
 * Which fields appear, and how long their texts may be, follows from the order situation in the
 * store.
 */
import { Component, computed, effect, inject } from '@angular/core';
import { takeUntilDestroyed } from '@angular/core/rxjs-interop';
import { FormControl, FormGroup, ReactiveFormsModule } from '@angular/forms';
import { Store } from '@ngrx/store';
import { TranslatePipe } from '@ngx-translate/core';
import { FeaturesService } from '#app/core/features/features-service';
import { selectSettingsData } from '#app/core/settings/selectors';
import { leftToRight } from '#app/core/text/string-helpers';
import { InputComponent } from '#app/ui/input/input';
import { readPhoneFormats } from '#app/ui/phone-number/phone-number';
import { phoneNumberHints } from '#app/ui/phone-number/phone-number-hints';
import { StringLengthInformerComponent } from '#app/ui/string-length-informer/string-length-informer';
import { asksForOrderNumber, selectOrderSituation } from '../placing/obstacles';
import { OrderRemarks, phonePrefix, writtenFields } from './order-remarks';

/**
 * Each constant is both the limit where the settings give none and the mark below which the length
 * informer appears.
 */
const longestOrderNumber = 512;
const longestComment = 2048;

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
export class RemarksForm {
  private readonly remarks = inject(OrderRemarks);
  private readonly situation = inject(Store).selectSignal(selectOrderSituation);
  private readonly appSettings = inject(Store).selectSignal(selectSettingsData);

  protected readonly phonePrefix = leftToRight(phonePrefix);
  protected readonly longestOrderNumber = longestOrderNumber;
  protected readonly longestComment = longestComment;
  /**
   * Read once, when the component is created, and not as a signal: settings that arrive later
   * don't add or remove the phone field.
   */
  protected readonly asksForPhone = inject(FeaturesService).ShowReceiverPhoneNumberAtCheckOutPage;
  /**
   * The names must match both `formControlName` in the template and `writtenFields`, by which the
   * constructor looks the controls up.
   */
  protected readonly remarksForm = new FormGroup({
    purchaseOrderNumber: new FormControl('', { nonNullable: true }),
    comment: new FormControl('', { nonNullable: true }),
    receiverPhoneNumber: new FormControl('', { nonNullable: true }),
  });
  protected readonly written = this.remarks.shown;

  /**
   * Without settings the empty object makes every option undefined: the comment is shown, the
   * order number is not required and the longest limits hold.
   */
  protected readonly settings = computed(() => this.situation().settings ?? {});
  protected readonly asksForNumber = computed(() => asksForOrderNumber(this.situation()));
  protected readonly isNumberRequired = computed(() => Boolean(this.settings().purchaseOrderNumberRequired));
  /**
   * A limit of 0 counts as none, because of `||`. A maximum of 50 gives maxlength 50 and an
   * informer, since 50 < 512; a missing one gives 512 and no informer.
   */
  protected readonly limits = computed(() => ({
    orderNumber: this.settings().purchaseOrderNumberMaximumLength || longestOrderNumber,
    comment: this.settings().orderCommentMaximumLength || longestComment,
  }));

  protected readonly isPhoneWrong = this.remarks.isPhoneWrong;
  /**
   * Computed, since the formats come with the settings and the hints have to follow them.
   */
  private readonly phoneFormats = computed(() => readPhoneFormats(this.appSettings().phoneNumberFormats));
  private readonly phoneHints = phoneNumberHints(this.phoneFormats);
  protected readonly phoneHint = computed(() => this.phoneHints().join(' · '));

  /**
   * effect() and takeUntilDestroyed() are called without an injector, so this wiring has to stay
   * in the constructor, where an injection context exists.
   */
  constructor() {
    for (const field of writtenFields) {
      const control = this.remarksForm.controls[field];
      effect(() => {
        const text = this.written()[field] ?? '';
        // The comparison ends the round trip: a typed "P" is written, comes back as "P" and is
        // left alone, so the input isn't rewritten under the cursor. A text from elsewhere is set
        // with `emitEvent: false`, or it would be written back to OrderRemarks as if the customer
        // had typed it.
        if (control.value !== text) control.setValue(text, { emitEvent: false });
      });
      control.valueChanges.pipe(takeUntilDestroyed()).subscribe((text) => {
        this.remarks.write(field, text);
        // A reload would take nothing of it.
        control.markAsPristine();
      });
    }
  }
}
