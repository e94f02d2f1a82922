import { Component, inject } from '@angular/core';
import { CodeSignIn } from './code-sign-in';

/** Every step of the sign-in page but the password form. */
@Component({ selector: 'kav-code-steps', template: `{{ codeSignIn.step() }}` })
export class CodeSteps {
  protected readonly codeSignIn = inject(CodeSignIn);
}
