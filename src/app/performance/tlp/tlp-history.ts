import { Component, computed, inject, linkedSignal } from '@angular/core';
import { toObservable, toSignal } from '@angular/core/rxjs-interop';
import { TranslatePipe } from '@ngx-translate/core';
import { catchError, EMPTY, filter, switchMap } from 'rxjs';
import { AlertService } from '#app/core/messages/alert-service';
import { tellFailure } from '#app/core/messages/tell-failure';
import { BasePage, PageContent } from '#app/layout/index';
import { BackButton } from '#app/ui/back-button/back-button';
import { SelectComponent } from '#app/ui/select/select';
import { TlpContent } from './tlp-content';
import { TlpService } from './tlp-service';

/** The past phases of the programme. The one that is picked last shows, whichever answer comes first. */
@Component({
  selector: 'kav-tlp-history',
  imports: [BackButton, BasePage, PageContent, SelectComponent, TlpContent, TranslatePipe],
  template: `
    <kav-base-page>
      <kav-back-button />
      <kav-content>
        <header class="page__title-row">
          <h1>{{ 'account.tlp.history' | translate }}</h1>
        </header>
        @if (programs().length) {
          <kav-select
            [items]="programs()"
            [label]="'account.tlp.phase' | translate"
            [selected]="selected()"
            (optSelect)="programId.set($event.value)"
          />
        }
        @if (tlpContent(); as content) {
          <kav-tlp-content [content]="content" [isHistoryPage]="true" />
        }
      </kav-content>
    </kav-base-page>
  `,
})
export class TlpHistory {
  private readonly alertService = inject(AlertService);
  private readonly tlpService = inject(TlpService);

  private readonly history = toSignal(
    this.tlpService.getTlpHistoryPrograms().pipe(
      tellFailure(this.alertService),
      catchError(() => EMPTY),
    ),
  );
  protected readonly programs = computed(() =>
    (this.history()?.programs ?? []).map(({ programId, fromDate, toDate }, index) => ({
      name: this.tlpService.programPhaseString(index + 1, fromDate, toDate),
      value: programId,
    })),
  );
  protected readonly programId = linkedSignal(() => this.history()?.programs?.[0]?.programId);
  protected readonly selected = computed(() =>
    this.programs().find(({ value }) => value === this.programId()),
  );

  protected readonly tlpContent = toSignal(
    toObservable(this.programId).pipe(
      filter((programId) => programId !== undefined),
      switchMap((programId) =>
        this.tlpService.getTlpStatistics(programId).pipe(
          tellFailure(this.alertService),
          catchError(() => EMPTY),
        ),
      ),
    ),
  );
}
