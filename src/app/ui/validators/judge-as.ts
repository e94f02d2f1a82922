import { FormControl, ValidatorFn, Validators } from '@angular/forms';

/**
 * Judges a text as it is sent. Keyboards leave a blank behind words and addresses that they complete, and nobody sees
 * what is wrong with it.
 */
export function judgeAs(clean: (typed: string) => string, rules: ValidatorFn[]): ValidatorFn {
  const judge = Validators.compose(rules);
  return ({ value }) =>
    judge?.(new FormControl(typeof value === 'string' ? clean(value) : (value as unknown))) ?? null;
}

export const withoutBlanksAround = (rules: ValidatorFn[]): ValidatorFn =>
  judgeAs((typed) => typed.trim(), rules);
