/*
 * Lets the user pick a past phase and shows its statistics. Two reads work in a row: the list of
 * programmes comes first, and its answer chooses the first entry if nothing is chosen yet, which
 * starts the read of that phase. Each read has its own failure message, so a failed phase leaves
 * the selector usable.
 */
import { Component, computed, inject, signal } from '@angular/core';
import { TranslatePipe } from '@ngx-translate/core';
import { map, tap } from 'rxjs';
import { BasePage, PageContent } from '#app/layout/index';
import { BackButton } from '#app/ui/back-button/back-button';
import { FailedLoad } from '#app/ui/empty-state/failed-load';
import { PageRead } from '#app/ui/page-read';
import { SelectComponent } from '#app/ui/select/select';
import { TlpContent } from './tlp-content';
import { TlpService } from './tlp-service';

/** The past phases of the programme. The one that is picked last shows, whichever answer comes first. */
@Component({
  selector: 'kav-tlp-history',
  imports: [BackButton, BasePage, FailedLoad, PageContent, SelectComponent, TlpContent, TranslatePipe],
  template: `
    <kav-base-page>
      <kav-back-button />
      <kav-content>
        <header class="page__title-row">
          <h1>{{ 'account.tlp.history' | translate }}</h1>
        </header>
        @if (history.hasFailed()) {
          <kav-failed-load (tryAgain)="history.load()" />
        }
        @if (programs().length) {
          <kav-select
            [items]="programs()"
            [label]="'account.tlp.phase' | translate"
            [selected]="selected()"
            (optSelect)="choose($event.value)"
          />
        }
        @if (phase.hasFailed()) {
          <kav-failed-load (tryAgain)="phase.load()" />
        } @else if (phase.answer(); as answer) {
          <kav-tlp-content [content]="answer.content" [pastPhase]="answer.programId" />
        }
      </kav-content>
    </kav-base-page>
  `,
})
export class TlpHistory {
  private readonly tlpService = inject(TlpService);

  /** The latest phase shows first. The list is renewed while the page stands open, and the choice stays. */
  protected readonly history = new PageRead(() =>
    this.tlpService
      .getTlpHistoryPrograms()
      .pipe(tap(({ programs }) => this.programId() || this.choose(programs?.[0]?.programId))),
  );
  /**
   * The numbers in the names count from 1 in the order of the list and may shift when it is
   * renewed. The value is the id, so the choice doesn't shift with them.
   */
  protected readonly programs = computed(() =>
    (this.history.answer()?.programs ?? []).map(({ programId, fromDate, toDate }, index) => ({
      name: this.tlpService.programPhaseString(index + 1, fromDate, toDate),
      value: programId,
    })),
  );
  private readonly programId = signal('');
  protected readonly selected = computed(() =>
    this.programs().find(({ value }) => value === this.programId()),
  );
  protected readonly phase = new PageRead(() => {
    // Taken once for each request and handed on with the content, so the phase on show carries its
    // own id even if another has been picked since.
    const programId = this.programId();
    return this.tlpService.getTlpStatistics(programId).pipe(map((content) => ({ content, programId })));
  });

  /**
   * The load starts here and not at the field, because its answer uses the chosen id and the phase
   * read, which are set up further down. An answer that came at once would not find them.
   */
  constructor() {
    this.history.load();
  }

  /** A programme that is chosen again is asked for anew. */
  protected choose(programId?: string): void {
    // An empty list ends here, as it has no first programme to choose.
    if (programId === undefined) return;
    // Set before the load, which takes the id from this signal.
    this.programId.set(programId);
    this.phase.load();
  }
}
