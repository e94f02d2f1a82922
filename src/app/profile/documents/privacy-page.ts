import { Component } from '@angular/core';
import { TranslatePipe } from '@ngx-translate/core';
import { BasePage, PageContent, PageSidebar } from '#app/layout/index';
import { BackButton } from '#app/ui/back-button/back-button';

/** What the client itself says about personal data. What users accept is a document of the server. */
@Component({
  selector: 'privacy',
  imports: [BackButton, BasePage, PageContent, PageSidebar, TranslatePipe],
  template: `
    <kav-base-page>
      <kav-back-button [hideBreadcrumbs]="true" />
      <kav-content>
        <h1>{{ 'account.privacy.title' | translate }}</h1>
        <div class="document stack" [innerHTML]="'account.privacy.content' | translate"></div>
      </kav-content>
      <ng-template kav-sidebar />
    </kav-base-page>
  `,
  styles: `
    .document {
      max-inline-size: 42rem;
      margin-block-start: var(--space-4);
    }
  `,
})
export class PrivacyPage {}
