import { Component, computed, input } from '@angular/core';
import { AbstractControl } from '@angular/forms';
import { TranslatePipe } from '@ngx-translate/core';
import { controlErrors } from '#app/ui/forms/control-errors';
import { Icon } from '#app/ui/icon/icon';
import { ErrorMessage, messageOf, requiredMessageOf } from './error-messages';

/**
 * Says under a field what is wrong with its value. `kav-input` brings it along; place it yourself under other
 * controls, once the form has been submitted.
 */
@Component({
  selector: 'kav-input-errors',
  imports: [Icon, TranslatePipe],
  templateUrl: './input-errors.html',
})
export class InputErrorsComponent {
  readonly formController = input.required<AbstractControl | null | undefined>();
  /** A ready text for whatever is wrong. */
  readonly patternErrorText = input<string>();
  /** Ready texts that stand also while the control itself has no error. */
  readonly patternErrors = input<readonly string[]>([]);

  private readonly errors = controlErrors(this.formController);

  protected readonly messages = computed<ErrorMessage[]>(() => {
    const errors = Object.entries(this.errors() ?? {}).sort(([a], [b]) => (a < b ? -1 : 1));
    const patternErrorText = this.patternErrorText();
    const readyTexts = patternErrorText ? (errors.length ? [patternErrorText] : []) : this.patternErrors();
    const messages = [
      ...errors.flatMap(([name, value]) => messageOf(name, value, requiredMessageOf(this.formController()))),
      ...readyTexts.filter(Boolean).map((text) => ({ text })),
    ];
    return errors.length && !messages.length ? [{ key: 'shared.input.invalid' }] : messages;
  });
}
