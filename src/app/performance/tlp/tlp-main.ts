import { Component } from '@angular/core';
import { RouterLink } from '@angular/router';
import { TranslatePipe } from '@ngx-translate/core';
import { BasePage, PageContent } from '#app/layout/index';
import { BackButton } from '#app/ui/back-button/back-button';
import { Icon } from '#app/ui/icon/icon';

/** Leads to the phase of the loyalty programme that runs now, and to the past ones. */
@Component({
  selector: 'kav-tlp-main',
  imports: [BackButton, BasePage, Icon, PageContent, RouterLink, TranslatePipe],
  template: `
    <kav-base-page>
      <kav-back-button />
      <kav-content>
        <header class="page__title-row">
          <h1>{{ 'account.tlp.title' | translate }}</h1>
        </header>
        <nav class="stack stack--close">
          <a class="way" routerLink="/performance/tlp/on-going">
            <kav-icon name="ic-ongoing" />
            <span>{{ 'account.tlp.on-going' | translate }}</span>
            <kav-icon modifier="icon--s" name="forward" />
          </a>
          <a class="way" routerLink="/performance/tlp/history">
            <kav-icon name="ic-history" />
            <span>{{ 'account.tlp.history' | translate }}</span>
            <kav-icon modifier="icon--s" name="forward" />
          </a>
        </nav>
      </kav-content>
    </kav-base-page>
  `,
  styles: `
    nav {
      max-inline-size: 40rem;
    }
    .way {
      display: flex;
      align-items: center;
      gap: var(--space-3);
      min-block-size: 3.5rem;
      padding: var(--space-3) var(--space-4);
      border: 1px solid var(--color-line);
      border-radius: var(--radius-l);
      color: inherit;
      text-decoration: none;
    }
    .way > span {
      flex: 1;
      font-weight: var(--weight-strong);
    }
  `,
})
export class TlpMain {}
