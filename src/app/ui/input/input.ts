import { NgComponentOutlet } from '@angular/common';
import { booleanAttribute, Component, computed, ElementRef, input, signal, viewChild } from '@angular/core';
import { TranslatePipe } from '@ngx-translate/core';
import { injectCountryRules } from '#app/core/country/inject-country-rules';
import { Modifiers, trackingData, withModifiers } from '#app/ui/bem';
import { ControlValueAccessorBase, provideValueAccessor } from '#app/ui/forms/control-value-accessor';
import { Icon } from '#app/ui/icon/icon';
import { InputErrorsComponent } from '#app/ui/input-errors/input-errors';
import { lazyComponent } from '#app/ui/lazy-component';
import { uniqueId } from '#app/ui/unique-id';

/**
 * Every one-line text field: caption, field, state icons, and its errors once `isSubmitted` is set.
 * Bind it to a form with `formControl`, `formControlName` or `formField`. What stands between its tags (the
 * button of a coupon, say) comes at the end of the field.
 */
@Component({
  selector: 'kav-input',
  imports: [Icon, InputErrorsComponent, NgComponentOutlet, TranslatePipe],
  templateUrl: './input.html',
  providers: [provideValueAccessor(() => InputComponent)],
})
export class InputComponent extends ControlValueAccessorBase<string> {
  private readonly outletPhoneExample = injectCountryRules().outletPhoneExample;
  private readonly field = viewChild.required<ElementRef<HTMLInputElement>>('field');

  readonly type = input('text');
  readonly caption = input<string>();
  readonly placeholder = input('');
  readonly hint = input<string>();
  readonly tooltip = input(false, { transform: booleanAttribute });
  readonly tooltiptext = input<string>();
  /** "account" and "verification" bring an icon at the start of the field. */
  readonly modifier = input('');
  readonly wrapperModifier = input<Modifiers>();
  readonly lockModifier = input<Modifiers>();
  readonly name = input('');
  readonly required = input(false, { transform: booleanAttribute });
  readonly readonly = input(false, { transform: booleanAttribute });
  readonly maxlength = input<string | number | null>();
  readonly pattern = input([], { transform: toExpressions });
  /** The field refuses each key that would make the value break `pattern`. */
  readonly allowEnterOnlyByPattern = input(false, { transform: booleanAttribute });
  readonly autocomplete = input('off');
  readonly inputmode = input<string>();
  readonly isSubmitted = input(false);
  readonly hideErrors = input(false, { transform: booleanAttribute });
  readonly showErrorIcon = input(false, { transform: booleanAttribute });
  readonly checked = input(false);
  readonly patternErrorText = input<string>();
  readonly patternErrors = input<readonly string[]>([]);
  readonly pageName = input<string>();
  /** A password may be shown. */
  readonly hasEye = input(true);
  readonly hideBorder = input(false, { transform: booleanAttribute });

  /** Few fields have one. */
  protected readonly explanation = lazyComponent(
    () => this.tooltip(),
    () => import('#app/ui/tooltip/tooltip').then((m) => m.TooltipComponent),
  );
  protected readonly fieldId = uniqueId('input');
  protected readonly passwordVisible = signal(false);

  /** Also when the eye was open before it went. */
  protected readonly shownType = computed(() =>
    this.type() === 'coupon' || (this.hasEye() && this.passwordVisible()) ? 'text' : this.type(),
  );

  /** A phone would begin it with a capital and mend it to a word, also in a password that is shown. */
  protected readonly isExact = computed(
    () => ['password', 'coupon'].includes(this.type()) || ['username', 'email'].includes(this.autocomplete()),
  );

  protected readonly isWrong = computed(() => this.isSubmitted() && this.errors() !== null);
  protected readonly hasMessages = computed(
    () => !this.hideErrors() && (this.isWrong() || (this.isSubmitted() && Boolean(this.patternErrorText()))),
  );
  protected readonly describedBy = computed(
    () =>
      [this.hint() && `${this.fieldId}-hint`, this.hasMessages() && `${this.fieldId}-errors`]
        .filter(Boolean)
        .join(' ') || null,
  );

  protected readonly classes = computed(() =>
    withModifiers('input', this.modifier(), {
      coupon: this.type() === 'coupon',
      readonly: this.readonly(),
      disabled: this.isDisabled(),
      error: this.isWrong(),
      hideBorder: this.hideBorder(),
    }),
  );
  protected readonly wrapperClasses = computed(() => withModifiers('input__wrapper', this.wrapperModifier()));
  protected readonly startIcon = computed(() => {
    const modifier = this.modifier();
    if (!modifier.includes('account') && modifier !== 'verification') return null;
    return this.type() === 'password' ? 'lock' : 'profile';
  });
  protected readonly startIconClasses = computed(() =>
    withModifiers('input__icon', this.type() === 'password' ? this.lockModifier() : undefined),
  );
  protected readonly hasErrorIcon = computed(() => {
    if (!this.showErrorIcon()) return false;
    if (this.lockModifier()) return true;
    return (
      this.type() !== 'password' && (this.isWrong() || (this.isSubmitted() && !!this.patternErrorText()))
    );
  });
  protected readonly shownPlaceholder = computed(
    () => (this.caption() === 'Outlet phone' && this.outletPhoneExample) || this.placeholder(),
  );
  protected readonly trackingData = computed(() => trackingData('icon_click', 'Eye', this.pageName()));

  override writeValue(value: string | null | undefined): void {
    // Written at once: the field may hold more than the value that was rendered last.
    this.field().nativeElement.value = value ?? '';
    super.writeValue(value);
  }

  protected togglePasswordVisible(): void {
    this.passwordVisible.update((isVisible) => !isVisible);
  }

  /** Keys with longer names than one character, such as Tab and Home, write nothing. */
  protected testPattern(event: KeyboardEvent): void {
    const { key, ctrlKey, metaKey, shiftKey, altKey } = event;
    if (!this.allowEnterOnlyByPattern() || key.length > 1 || ctrlKey || metaKey || shiftKey || altKey) return;
    const { value, selectionStart, selectionEnd } = this.field().nativeElement;
    const next =
      value.slice(0, selectionStart ?? value.length) + key + value.slice(selectionEnd ?? value.length);
    if (!this.pattern().every((expression) => expression.test(next))) event.preventDefault();
  }
}

/** Signal forms hand over a list. */
function toExpressions(pattern: string | RegExp | readonly RegExp[] | undefined): RegExp[] {
  return [pattern ?? []].flat().map((expression) => new RegExp(expression));
}
