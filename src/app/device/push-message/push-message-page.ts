/*
 * Shows one push message in full, looked up by the code in the address. The code runs as a stream
 * into the message service, and the result comes back as a signal that the template draws from.
 * Until a message has arrived the page stays empty, and a failed lookup leads to the start page
 * instead.
 */
import { Component, inject, input } from '@angular/core';
import { toObservable, toSignal } from '@angular/core/rxjs-interop';
import { Router } from '@angular/router';
import { TranslatePipe } from '@ngx-translate/core';
import { catchError, EMPTY, switchMap } from 'rxjs';
import { countryDatePattern } from '#app/core/settings/date-pattern';
import { BasePage, PageContent, PageSidebar } from '#app/layout/index';
import { PushMessageService } from '#app/notifications/index';
import { BackButton } from '#app/ui/back-button/back-button';
import { DateFormatPipe } from '#app/ui/pipes/date-format';
import { SafeStyleUrlPipe } from '#app/ui/pipes/safe-style-url';
import { ScreenDimensionService } from '#app/ui/screen/screen-dimension-service';

/** The whole of a message that the phone has shown, which leads here. */
@Component({
  selector: 'kav-mobile-push-notification',
  imports: [BackButton, BasePage, DateFormatPipe, PageContent, PageSidebar, SafeStyleUrlPipe, TranslatePipe],
  template: `
    @if (message(); as message) {
      <kav-base-page>
        <kav-back-button backLink="/" [customLabel]="message.name" />
        <kav-content>
          <article>
            <p class="kicker">{{ 'notification.title' | translate }}</p>
            <div
              class="cover"
              [style.background-image]="
                (isWide() ? message.desktopImageUrl : message.mobileImageUrl) | safeStyleUrl
              "
            ></div>
            <time [attr.datetime]="message.pushedDate">
              {{ message.pushedDate | dateFormat: datePattern() }}
            </time>
            <h1>{{ message.shortDescription }}</h1>
            @if (message.detailDescription; as markup) {
              <div [innerHTML]="markup"></div>
            }
          </article>
        </kav-content>
        <ng-template kav-sidebar />
      </kav-base-page>
    }
  `,
  styles: `
    article {
      display: grid;
      gap: var(--space-3);
      max-inline-size: 44rem;
    }
    .cover {
      min-block-size: 14rem;
      background: center / contain no-repeat;
    }
    .kicker,
    time {
      color: var(--color-text-quiet);
    }
  `,
})
export class PushMessagePage {
  private readonly pushMessageService = inject(PushMessageService);
  private readonly router = inject(Router);

  /** From the address. */
  readonly code = input.required<string>();

  protected readonly datePattern = countryDatePattern();
  /**
   * Decides between the desktop and the mobile image, and the cover follows when the screen
   * changes.
   */
  protected readonly isWide = inject(ScreenDimensionService).upLg;
  /**
   * The required input cannot be read while the fields are being set up. toObservable reads it
   * later, in an effect, once the router has bound it. If the code changes, switchMap drops the
   * lookup still under way, so a late answer cannot replace the newer message. The signal is
   * undefined before the first message and keeps the last one while the next is loading.
   */
  protected readonly message = toSignal(toObservable(this.code).pipe(switchMap((code) => this.load(code))));

  private load(code: string) {
    // The error is caught inside switchMap, for this lookup alone. Caught outside, it would end
    // the whole stream, and a later code would no longer be looked up.
    return this.pushMessageService.getMessage(code).pipe(
      catchError(() => {
        // Replaces the entry in the history, so that going back does not return to the address
        // that has just failed.
        void this.router.navigateByUrl('/', { replaceUrl: true });
        // Completes without a value, so the template never gets an error or a null to draw.
        return EMPTY;
      }),
    );
  }
}
