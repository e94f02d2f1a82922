/*
 * Shows the customer's credit and debts, the payment terms, the last statement for download and
 * the contacts for questions. The figures come from the organization of the signed-in user in the
 * store, the contacts from the deployment's settings, and the statement from the parent. Each
 * source may still be missing when the component first draws, so the template leaves out the parts
 * without data, while the figures fall back to zero. Screen width decides on the heading, the link
 * to the questions and the wording of two figures.
 */
import { Component, computed, inject, input } from '@angular/core';
import { toSignal } from '@angular/core/rxjs-interop';
import { RouterLink } from '@angular/router';
import { Store } from '@ngrx/store';
import { TranslatePipe } from '@ngx-translate/core';
import { from } from 'rxjs';
import type { OrderDocument } from '#app/api/orders/types';
import { selectAuthUser } from '#app/core/auth-state/selectors';
import { Deployment } from '#app/core/config/deployment';
import { Permissions } from '#app/core/session/permissions';
import { selectCurrencyFormat } from '#app/core/settings/selectors';
import { StoredFiles } from '#app/order-history/index';
import { ButtonComponent } from '#app/ui/button/button';
import { Icon } from '#app/ui/icon/icon';
import { CurrencyFormatPipe } from '#app/ui/pipes/currency-format';
import { ScreenDimensionService } from '#app/ui/screen/screen-dimension-service';
import { Figures } from '../documents/figures';

const text = 'account.account-view.';

/** How the customer's account with the brewer stands, and whom to ask about it. */
@Component({
  selector: 'kav-account-summary',
  imports: [ButtonComponent, Figures, Icon, RouterLink, TranslatePipe],
  template: `
    @if (isWide()) {
      <h2>{{ 'account.account-view.summary' | translate }}</h2>
    }
    @if (organization(); as organization) {
      <p class="account">
        <b>{{ organization.name }}</b>
        <span>{{ 'account.account-view.terms' | translate: { terms: organization.creditTerms ?? '' } }}</span>
        <span>{{
          'account.account-view.method' | translate: { method: organization.paymentMethod ?? '' }
        }}</span>
      </p>
    }
    <kav-figures [figures]="figures()" />
    <p class="account">
      @if (maySeePrices() && document()?.name; as name) {
        <kav-button
          buttonType="button"
          icon="download-invoice"
          modifier="rectangle-large light"
          pageName="Account view"
          [caption]="'account.account-view.statement' | translate: { name }"
          [disabled]="storedFiles.isUnderWay(document()?.url ?? '')"
          [iconLeft]="true"
          (kavClick)="downloadDocument()"
        />
      }
      @if (isWide()) {
        <a class="reach" routerLink="/feedback">{{ 'account.account-view.faq' | translate }}</a>
      }
      @if (contact()?.remittancePhone; as phone) {
        <a class="reach" [href]="'tel:' + phone"
          ><kav-icon modifier="icon--s" name="mobile" /><bdi dir="ltr">{{ phone }}</bdi></a
        >
      }
      @if (contact()?.remittanceEmail; as email) {
        <a class="reach" [href]="'mailto:' + email"
          ><kav-icon modifier="icon--s" name="email-invoice" />{{ email }}</a
        >
      }
    </p>
  `,
  styles: `
    .account {
      display: flex;
      flex-wrap: wrap;
      align-items: center;
      gap: var(--space-2) var(--space-5);
      margin-block: var(--space-2) var(--space-4);
    }
    .reach {
      display: inline-flex;
      align-items: center;
      gap: var(--space-2);
    }
  `,
})
export class AccountSummary {
  private readonly currencyFormat = inject(CurrencyFormatPipe);
  /**
   * Keeps track of downloads under way: the template asks it by the document's address and
   * disables the button meanwhile.
   */
  protected readonly storedFiles = inject(StoredFiles);
  private readonly store = inject(Store);
  private readonly user = this.store.selectSignal(selectAuthUser);
  private readonly storeFormat = this.store.selectSignal(selectCurrencyFormat);
  protected readonly maySeePrices = inject(Permissions).maySeePrices;
  protected readonly isWide = inject(ScreenDimensionService).upLg;
  /**
   * Undefined until the settings have been read, which is why the template reaches into it with a
   * question mark. The conversion to a signal has to stay in a field initializer or constructor,
   * as it needs the injection context to end its subscription with the component.
   */
  protected readonly contact = toSignal(from(inject(Deployment).read()));

  /** The last statement. */
  readonly document = input<OrderDocument>();

  /**
   * Undefined while no user is in the store; the paragraph with name, terms and method is then
   * left out.
   */
  protected readonly organization = computed(() => this.user()?.organization);
  protected readonly figures = computed(() => {
    // The defaults stand in for undefined only. With a credit of 300 and 200 outstanding, the
    // three figures are 500, 300 and 200.
    const { creditAmount = 0, outstandingAmount = 0 } = this.organization() ?? {};
    // Only the titles differ between wide and narrow screens; the amounts and their order stay the
    // same. Since the width is a signal, the figures are built anew when it crosses the limit.
    const [credit, debits] = this.isWide() ? ['credit', 'debits'] : ['available-credit', 'debit-invoices'];
    return [
      this.figure('accumulated', creditAmount + outstandingAmount),
      this.figure(credit, creditAmount),
      this.figure(debits, outstandingAmount),
    ];
  });

  protected downloadDocument(): void {
    const document = this.document();
    // The input is optional, so a call without a statement does nothing. The result of saving is
    // not awaited here.
    if (document) void this.storedFiles.saveOnce(document, 'customer');
  }

  /**
   * The title may be undefined only for the type's sake, as it is taken from an array; both
   * branches above fill both places. The amount goes to the pipe as it is, unlike the invoice
   * amounts in the table, which are first turned into minor units. Zero does not count as
   * negative.
   */
  private figure(title: string | undefined, amount: number) {
    return {
      title: `${text}${title}`,
      text: this.currencyFormat.transform(amount, this.storeFormat()),
      isNegative: amount < 0,
    };
  }
}
