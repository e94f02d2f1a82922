import { Component } from '@angular/core';
import { TranslatePipe } from '@ngx-translate/core';
import { BasePage, PageContent } from '#app/layout/index';
import { BackButton } from '#app/ui/back-button/back-button';
import { PageLink } from '../page-link';

/** Leads to the phase of the loyalty programme that runs now, and to the past ones. */
@Component({
  selector: 'kav-tlp-main',
  imports: [BackButton, BasePage, PageContent, PageLink, TranslatePipe],
  template: `
    <kav-base-page>
      <kav-back-button />
      <kav-content>
        <header class="page__title-row">
          <h1>{{ 'account.tlp.title' | translate }}</h1>
        </header>
        <nav class="stack stack--close">
          <kav-perf-link
            address="/performance/tlp/on-going"
            caption="account.tlp.on-going"
            icon="ic-ongoing"
          />
          <kav-perf-link address="/performance/tlp/history" caption="account.tlp.history" icon="ic-history" />
        </nav>
      </kav-content>
    </kav-base-page>
  `,
  styles: `
    nav {
      max-inline-size: 40rem;
    }
  `,
})
export class TlpMain {}
