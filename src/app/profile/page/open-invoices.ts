/*
 * Shows a folding section with the number of open invoices and, for users who may see them, a
 * button to their history. It keeps no state: the count, the failure, the fold and the permission
 * come in from the parent, and clicks on the head or on the retry button go back to it as outputs.
 */
import { Component, inject, input, output } from '@angular/core';
import { Router } from '@angular/router';
import { TranslatePipe } from '@ngx-translate/core';
import { ButtonComponent } from '#app/ui/button/button';
import { ProfileSection } from './profile-section';

@Component({
  selector: 'kav-open-invoices',
  imports: [ButtonComponent, ProfileSection, TranslatePipe],
  template: `
    <kav-profile-section
      description="account.profile.open-invoices.open-invoices-description"
      icon="invoice-receipt-icon"
      title="shared.desktop-menu.open-invoices"
      [isExpanded]="isExpanded()"
      (toggleExpand)="toggleExpand.emit()"
    >
      @if (hasFailed()) {
        <p>
          {{ 'account.profile.open-invoices.unknown' | translate }}
          <button class="button button--link" type="button" (click)="tryAgain.emit()">
            {{ 'ui.try-again' | translate }}
          </button>
        </p>
      } @else if (openInvoiceCount() === null) {
        <span class="skeleton skeleton--text"></span>
      } @else {
        <b>{{ 'account.profile.open-invoices.items' | translate: { count: openInvoiceCount() } }}</b>
      }
      @if (canUserAccessOpenItem()) {
        <kav-button
          buttonType="button"
          modifier="common responsive kegs"
          pageName="open-invoices"
          [caption]="'account.profile.open-invoices.GoTo-Openitems' | translate"
          (kavClick)="router.navigateByUrl('/open-invoices-history')"
        />
      }
    </kav-profile-section>
  `,
})
export class OpenInvoices {
  protected readonly router = inject(Router);

  readonly isExpanded = input.required<boolean>();
  /** Null until it is known. */
  readonly openInvoiceCount = input.required<number | null>();
  /**
   * Checked before the count, so a failed read shows the retry button even while the count is
   * still null. Otherwise the skeleton would stay.
   */
  readonly hasFailed = input.required<boolean>();
  /**
   * Decides on the button alone. The count, or its failure, is shown either way.
   */
  readonly canUserAccessOpenItem = input.required<boolean>();
  readonly toggleExpand = output();
  readonly tryAgain = output();
}
