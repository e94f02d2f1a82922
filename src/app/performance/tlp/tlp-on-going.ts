import { Component, inject, signal } from '@angular/core';
import { TranslatePipe } from '@ngx-translate/core';
import type { TlpStatistics } from '#app/api/tlp/types';
import { BasePage, PageContent } from '#app/layout/index';
import { BackButton } from '#app/ui/back-button/back-button';
import { FailedLoad } from '#app/ui/empty-state/failed-load';
import { TlpContent } from './tlp-content';
import { TlpService } from './tlp-service';

/** How the outlet stands in the programme now. */
@Component({
  selector: 'kav-tlp-on-going',
  imports: [BackButton, BasePage, FailedLoad, PageContent, TlpContent, TranslatePipe],
  template: `
    <kav-base-page>
      <kav-back-button />
      <kav-content>
        <header class="page__title-row">
          <h1>{{ 'account.tlp.tlp-on-going' | translate }}</h1>
        </header>
        @if (tlpContent(); as content) {
          <kav-tlp-content [content]="content" />
        } @else if (hasFailed()) {
          <kav-failed-load (tryAgain)="load()" />
        }
      </kav-content>
    </kav-base-page>
  `,
})
export class TlpOnGoing {
  private readonly tlpService = inject(TlpService);

  protected readonly tlpContent = signal<TlpStatistics | null>(null);
  protected readonly hasFailed = signal(false);

  constructor() {
    this.load();
  }

  protected load(): void {
    this.hasFailed.set(false);
    this.tlpService.getLatestTlpStatistics().subscribe({
      next: (content) => this.tlpContent.set(content),
      error: () => this.hasFailed.set(true),
    });
  }
}
