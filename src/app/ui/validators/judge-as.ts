import { FormControl, ValidatorFn, Validators } from '@angular/forms';
import { cleanIdentifier } from '#app/core/text/string-helpers';

/** Judges a text as it is sent. Nobody sees what is wrong with a blank behind it. */
export function judgeAs(clean: (typed: string) => string, rules: ValidatorFn[]): ValidatorFn {
  const judge = Validators.compose(rules);
  return ({ value }) =>
    judge?.(new FormControl(typeof value === 'string' ? clean(value) : (value as unknown))) ?? null;
}

export const judgeIdentifier = (rules: ValidatorFn[]): ValidatorFn => judgeAs(cleanIdentifier, rules);
