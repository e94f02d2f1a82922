/*
 * Puts the frequent questions in the main column and the contact form in the sidebar, which is
 * also visible on mobile. The template is handed to the base page, and the form in it looks after
 * its own topics and messages.
 */
import { Component, inject } from '@angular/core';
import { Store } from '@ngrx/store';
import { TranslatePipe } from '@ngx-translate/core';
import { selectOnline } from '#app/core/settings/selectors';
import { BasePage, PageContent, PageSidebar } from '#app/layout/index';
import { Faq } from '#app/legal/index';
import { BackButton } from '#app/ui/back-button/back-button';
import { ContactForm } from './contact-form';

/** Answers what many ask, and takes a message where that does not help. */
@Component({
  selector: 'app-feedback-page',
  imports: [BackButton, BasePage, ContactForm, Faq, PageContent, PageSidebar, TranslatePipe],
  template: `
    <kav-base-page [isMobileSidebarVisible]="true">
      <kav-back-button />
      <kav-content>
        @if (isOnline()) {
          <h1>{{ 'account.feedback.faq-title' | translate }}</h1>
          <kav-faq [showMoreIsActive]="true" />
        }
      </kav-content>
      <ng-template kav-sidebar>
        <kav-contact class="panel panel--sunken" pageName="Feedback" />
      </ng-template>
    </kav-base-page>
  `,
})
export class FeedbackPage {
  /**
   * Hides the questions and their heading while offline; the contact form does not depend on it.
   */
  protected readonly isOnline = inject(Store).selectSignal(selectOnline);
}
