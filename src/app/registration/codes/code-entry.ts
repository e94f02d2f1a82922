/*
 * Connects the boxes for a code with the `CodeRoad` that a page hands in. The road owns the state
 * and talks to the server; this component passes typed codes and requests for new ones to it and
 * draws its signals. The answers of `send` and `resend` decide what happens to the digits in the
 * boxes. While minutes are left to wait, the resend button is disabled and a warning appears.
 */
import { Component, computed, inject, input, viewChild } from '@angular/core';
import { FormGroup } from '@angular/forms';
import { TranslatePipe } from '@ngx-translate/core';
import { waitValues } from '#app/auth/index';
import { AnalyticService } from '#app/core/analytics/index';
import { injectCountryRules } from '#app/core/country/inject-country-rules';
import { AlertComponent } from '#app/ui/alert/alert';
import { CodeStep } from '#app/ui/code-boxes/code-step';
import { NoTooltip } from '#app/ui/no-tooltip';
import { supportContacts } from '../support-contacts';
import { CodeRoad } from './code-road';
import { NoAccess } from './no-access';

/** Takes the code of a road. Between the tags stands where the code went. */
@Component({
  selector: 'kav-code-entry',
  hostDirectives: [NoTooltip],
  imports: [AlertComponent, CodeStep, NoAccess, TranslatePipe],
  template: `
    @let way = road();
    <kav-code-step
      pageName="Sms Verification"
      [caption]="'account.forgot-password.next-button' | translate"
      [inOne]="inOne"
      [isBlocked]="way.isBlocked()"
      [isBusy]="way.isBusy()"
      [isRefused]="way.isRefused()"
      [title]="title() | translate"
      (entered)="send($event)"
    >
      <div sent>
        <ng-content />
        @if (way.minutesLeft()) {
          <kav-alert
            [message]="{ type: 'warning', text: 'registration.last-code-counts' | translate: wait() }"
          />
        }
      </div>
      <kav-alert blocked [message]="{ type: 'warning', text: blocked() | translate: wait() }" />
      <button
        class="button button--link"
        type="button"
        [disabled]="way.minutesLeft() > 0 || way.isBusy()"
        (click)="resend()"
      >
        {{ 'account.forgot-password.resend-code' | translate }}
      </button>
      <kav-no-access [channel]="help()" />
    </kav-code-step>
  `,
})
export class CodeEntry {
  private readonly analyticService = inject(AnalyticService);
  /**
   * Exists only once the view is rendered, so it is read in the event handlers and not during
   * construction.
   */
  private readonly codeStep = viewChild.required(CodeStep);
  private readonly contacts = supportContacts();
  protected readonly inOne = injectCountryRules().hasOneFieldForCodes;

  readonly road = input.required<CodeRoad>();
  /** Translation keys: the heading, and what stands in place of the code while new ones are blocked. */
  readonly title = input.required<string>();
  readonly blocked = input.required<string>();
  /** How the message comes that somebody may not be able to read. */
  readonly help = input<'phone' | 'email' | ''>('');

  /**
   * Figures for both warnings in the template, worked out again as the minutes run down. The
   * values of the wait come last and would win over a contact of the same name.
   */
  protected readonly wait = computed(() => ({
    ...this.contacts(),
    ...waitValues(this.road().minutesLeft()),
  }));

  /**
   * The analytics get an empty form, so the code itself is not in it. The boxes are cleared only
   * when the server has refused the code; after a success, or when no reply came, the digits stay.
   */
  protected async send(code: string): Promise<void> {
    this.analyticService.sendFormSubmitInfo(new FormGroup({}), 'smsverification');
    if (await this.road().send(code)) this.codeStep().clear();
  }

  /**
   * A new code makes the typed digits useless, so they go. Otherwise they may still count: they
   * stay, and the focus returns to them.
   */
  protected async resend(): Promise<void> {
    if (await this.road().resend()) this.codeStep().clear();
    else this.codeStep().focus();
  }
}
