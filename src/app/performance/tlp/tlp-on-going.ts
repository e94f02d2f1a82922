/*
 * Loads the latest statistics as soon as the page is created and hands them to the content
 * component. The template looks for an answer first and for a failure only while there is none, so
 * until one of the two arrives the title stands alone. Trying again runs the same read.
 */
import { Component, inject } from '@angular/core';
import { TranslatePipe } from '@ngx-translate/core';
import { BasePage, PageContent } from '#app/layout/index';
import { BackButton } from '#app/ui/back-button/back-button';
import { FailedLoad } from '#app/ui/empty-state/failed-load';
import { PageRead } from '#app/ui/page-read';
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
        @if (phase.answer(); as content) {
          <kav-tlp-content [content]="content" />
        } @else if (phase.hasFailed()) {
          <kav-failed-load (tryAgain)="phase.load()" />
        }
      </kav-content>
    </kav-base-page>
  `,
})
export class TlpOnGoing {
  private readonly tlpService = inject(TlpService);
  /**
   * Given as a function, so that every load can ask the service for a new Observable.
   */
  protected readonly phase = new PageRead(() => this.tlpService.getLatestTlpStatistics());

  constructor() {
    this.phase.load();
  }
}
