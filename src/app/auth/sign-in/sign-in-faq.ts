import { NgComponentOutlet } from '@angular/common';
import { Component, inject, signal, Type } from '@angular/core';
import { TranslatePipe } from '@ngx-translate/core';
import { MODAL_DEFINITIONS } from '#app/ui/modals/modal-definition';
import { ModalId } from '#app/ui/modals/modal-id';

/** The questions of the help dialog, under the form. They load after it. */
@Component({
  selector: 'kav-sign-in-faq',
  imports: [NgComponentOutlet, TranslatePipe],
  template: `
    <details class="login__faq" open>
      <summary class="login__link">{{ 'account.login.faq' | translate }}</summary>
      <ng-container [ngComponentOutlet]="questions()" />
    </details>
  `,
})
export class SignInFaq {
  protected readonly questions = signal<Type<unknown> | null>(null);

  constructor() {
    const dialog = inject(MODAL_DEFINITIONS)[ModalId.faq];
    dialog?.load().then(
      (content) => this.questions.set(content),
      () => console.warn('The questions have not arrived'),
    );
  }
}
