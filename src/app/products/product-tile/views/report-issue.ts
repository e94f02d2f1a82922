/*
 * Offers a fold-out with a reason to choose and a comment to write, both bound to a form that the
 * parent passes in. The component keeps no answers itself and sends nothing: whatever is entered
 * lands in that form, and its owner reads it there. Closing the fold-out only hides the fields, so
 * they stay bound.
 */
import { Component, computed, inject, input } from '@angular/core';
import { FormGroup, ReactiveFormsModule } from '@angular/forms';
import { TranslatePipe } from '@ngx-translate/core';
import { OPCO_CONFIGURATION } from '#app/core/config/opco-configuration';
import { injectTexts } from '#app/core/language/texts';
import { Icon } from '#app/ui/icon/icon';
import { SelectComponent } from '#app/ui/select/select';

/** What was wrong with a delivered line. The form belongs to the dialog of the order. */
@Component({
  selector: 'kav-report-issue',
  imports: [Icon, ReactiveFormsModule, SelectComponent, TranslatePipe],
  template: `
    <details>
      <summary class="accordion__title">
        <b>{{ 'shared.modals.order.report-this-item' | translate }}</b>
        <kav-icon modifier="accordion__icon" name="arrow-down" />
      </summary>
      <div class="stack stack--close" [formGroup]="form()">
        <kav-select
          formControlName="Reason"
          modifier="reg"
          [items]="reasons()"
          [placeholder]="'shared.modals.order.choose-a-reason' | translate"
        />
        <span class="input input__wrapper">
          <textarea
            class="input__field"
            formControlName="Issue"
            maxlength="200"
            [attr.aria-label]="'shared.modals.order.comments' | translate"
            [placeholder]="'shared.modals.order.comments' | translate"
          ></textarea>
        </span>
      </div>
    </details>
  `,
})
export class ReportIssue {
  private readonly textOf = injectTexts();
  private readonly configuration = inject(OPCO_CONFIGURATION);
  /**
   * The group must already hold controls named Reason and Issue, since the template binds to both
   * by name.
   */
  readonly form = input.required<FormGroup>();
  /**
   * Each configured reason is the last part of a translation key. The select receives the finished
   * texts, not the reasons themselves.
   */
  protected readonly reasons = computed(() =>
    this.configuration.mockReportReasons.map((reason) => this.textOf(`shared.modals.order.reason.${reason}`)),
  );
}
