/*
 * Shows the Faq component inside a details element that starts open, with its showMoreIsActive
 * input switched off.
 */
import { NgComponentOutlet } from '@angular/common';
import { Component } from '@angular/core';
import { TranslatePipe } from '@ngx-translate/core';
import { lazyComponent } from '#app/ui/lazy-component';

/** The questions of the help dialog, under the form. They load after it. */
@Component({
  selector: 'kav-sign-in-faq',
  imports: [NgComponentOutlet, TranslatePipe],
  template: `
    <details class="login__faq" open>
      <summary class="login__link">{{ 'account.login.faq' | translate }}</summary>
      <ng-container *ngComponentOutlet="questions(); inputs: { showMoreIsActive: false }" />
    </details>
  `,
})
export class SignInFaq {
  /**
   * The condition is constantly true, so the questions wait for no press. The dynamic import lets
   * the form appear without waiting for their code.
   */
  protected readonly questions = lazyComponent(
    () => true,
    () => import('#app/legal/index').then((m) => m.Faq),
  );
}
