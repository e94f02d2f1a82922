import { Component } from '@angular/core';
import { TranslatePipe } from '@ngx-translate/core';
import { Faq } from './faq';

/** The help dialog. The sign-in page shows the same content in itself. */
@Component({
  selector: 'kav-faq-modal',
  imports: [Faq, TranslatePipe],
  template: `
    <header class="modal__head">
      <h2 class="modal__title">{{ 'account.feedback.faq-title' | translate }}</h2>
    </header>
    <div class="modal__content">
      <kav-faq [showMoreIsActive]="false" />
    </div>
  `,
})
export class FaqModal {}
