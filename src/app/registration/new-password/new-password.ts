/*
 * Holds a small form with a password and its repetition, and turns what is typed into signals.
 * Each input passes through the form into one signal; from that come the judged rules, whether to
 * list them, and the password that a parent may send. The same judgement also serves as the
 * validator of the first field, so the form's validity and the list rest on the same rules. The
 * parent reads the result and gets an empty text as long as a rule is unmet or the two entries
 * differ.
 */
import { booleanAttribute, Component, computed, inject, input } from '@angular/core';
import { toSignal } from '@angular/core/rxjs-interop';
import { FormControl, FormGroup, ReactiveFormsModule } from '@angular/forms';
import { Store } from '@ngrx/store';
import { TranslatePipe } from '@ngx-translate/core';
import { map } from 'rxjs';
import { selectSettingsData } from '#app/core/settings/selectors';
import { Icon } from '#app/ui/icon/icon';
import { InputComponent } from '#app/ui/input/input';
import { MarkedText } from '#app/ui/marked-text/marked-text';
import { FormValidationService } from '#app/ui/validators/form-validation-service';
import { judgePassword, judgeVariety } from './password-rules';

/**
 * Asks twice for a new password and lists the country's rules for it while one is unmet. It stands in a form:
 *
 *     <kav-new-password #newPassword />
 *     <kav-button [disabled]="!newPassword.password()" … />
 */
@Component({
  selector: 'kav-new-password',
  imports: [Icon, InputComponent, MarkedText, ReactiveFormsModule, TranslatePipe],
  template: `
    @let form = this.form.controls;
    @let isRepeatedWrongly = form.confirmNewPassword.hasError('notMatch');
    @if (userName(); as userName) {
      <p>
        <kav-marked-text text="account.forgot-password.sms-verification.text-2" [values]="{ userName }" />
      </p>
      <!-- Tells a password manager whose password it is. -->
      <input
        autocomplete="username"
        class="visually-hidden"
        aria-hidden="true"
        name="userName"
        readonly
        tabindex="-1"
        [value]="userName"
      />
    }
    <kav-input
      autocomplete="new-password"
      hideErrors
      modifier="account"
      name="newPassword"
      type="password"
      [caption]="caption() | translate"
      [formControl]="form.newPassword"
      [isSubmitted]="isJudged()"
      [pageName]="pageName()"
    />
    @if (isJudged()) {
      <ul class="password-rules">
        @for (rule of rules(); track rule.key) {
          <li class="password-rules__rule" [class.password-rules__rule--error]="!rule.isMet">
            <kav-icon modifier="icon--s" [name]="rule.isMet ? 'agree' : 'error'" />
            {{ rule.key | translate: { count: settings().passwordOptions.requiredLength } }}
          </li>
        }
      </ul>
    }
    <kav-input
      autocomplete="new-password"
      hideErrors
      modifier="account"
      name="confirmNewPassword"
      type="password"
      [caption]="repeatCaption() | translate"
      [formControl]="form.confirmNewPassword"
      [isSubmitted]="isRepeatedWrongly"
      [pageName]="pageName()"
    />
    @if (isRepeatedWrongly) {
      <span class="error" role="status">
        <kav-icon modifier="error__icon" name="error" />
        {{ 'account.change-password.password-does-not-match' | translate }}
      </span>
    }
  `,
  styleUrl: './new-password.css',
})
export class NewPassword {
  /**
   * Stands above the form because the validator already runs while the form is being built, and
   * judging needs the settings then.
   */
  protected readonly settings = inject(Store).selectSignal(selectSettingsData);

  /** Whose password it is, where the page knows. */
  readonly userName = input<string | null>();
  readonly caption = input('account.reset-password.new-password');
  readonly repeatCaption = input('account.reset-password.password-confirmation');
  readonly pageName = input('');
  /**
   * Also read by the validator during construction, when it still has its default of false. The
   * transform lets a bare attribute in a template switch it on.
   */
  readonly countsDifferentCharacters = input(false, { transform: booleanAttribute });

  readonly form = new FormGroup(
    {
      newPassword: new FormControl('', {
        nonNullable: true,
        // An empty list of rules passes, since every() is true for it. The error names no rule;
        // which one is unmet is told by the list, not by the field.
        validators: ({ value }) =>
          this.judge(value as string).every(({ isMet }) => isMet) ? null : { weak: true },
      }),
      confirmNewPassword: new FormControl('', { nonNullable: true }),
    },
    { validators: FormValidationService.matchingValidator('newPassword', 'confirmNewPassword') },
  );

  /**
   * The form reports only changes, so the initial value fills the signal until the first one.
   * Every change makes a new object, which makes the computed values below run again.
   */
  private readonly typed = toSignal(this.form.valueChanges.pipe(map(() => this.form.getRawValue())), {
    initialValue: this.form.getRawValue(),
  });
  protected readonly rules = computed(() => this.judge(this.typed().newPassword));
  /**
   * Whether the field is dirty is not tracked as a signal. It is read afresh because each input
   * yields a new array of rules, so this computed must keep depending on them.
   */
  protected readonly isJudged = computed(
    () => this.rules().some(({ isMet }) => !isMet) && this.form.controls.newPassword.dirty,
  );
  /** The new password; empty until it may be sent. */
  readonly password = computed(() => {
    const { newPassword, confirmNewPassword } = this.typed();
    // Judges by the signals instead of asking the form for its validity, so it also follows
    // settings that change later. With the default rules of the tests, abcdefg1 typed twice comes
    // out as it is; with abcdefg2 as the repetition the result is empty. Where there are no rules,
    // two empty fields match and still give an empty text.
    return newPassword === confirmNewPassword && this.rules().every(({ isMet }) => isMet) ? newPassword : '';
  });

  /**
   * Length and character kinds come first and variety last, which is also the order on the page.
   * Called inside a computed, it makes that depend on the settings and on the variety input.
   */
  private judge(password: string) {
    const { passwordOptions } = this.settings();
    const variety = this.countsDifferentCharacters() ? judgeVariety(passwordOptions, password) : [];
    return [...judgePassword(passwordOptions, password), ...variety];
  }
}
