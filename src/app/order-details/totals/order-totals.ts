/*
 * Collects settings, user, country rules and features into one context, from which `totalsRows`
 * makes the lines of the table. The component itself decides only who sees them, in which currency
 * format they are written and whether a note explains the deposit. Everything is derived from the
 * order and the store through signals, so the lines follow when either changes.
 */
import { Component, computed, inject, input } from '@angular/core';
import { createSelector, Store } from '@ngrx/store';
import { TranslatePipe } from '@ngx-translate/core';
import { type Order, OrderStatus } from '#app/api/orders/types';
import { Permissions } from '#app/core/session/permissions';
import { selectAuthUser } from '#app/core/auth-state/selectors';
import { ConfigurationService } from '#app/core/config/configuration-service';
import { rulesIn } from '#app/core/country/country-rules';
import { FeaturesService } from '#app/core/features/features-service';
import { injectTexts } from '#app/core/language/texts';
import { selectOnline, selectSettingsData, selectStoreSettings } from '#app/core/settings/selectors';
import { ModalId } from '#app/ui/modals/modal-id';
import { ModalService } from '#app/ui/modals/modal-service';
import { CurrencyFormatPipe, toMinorUnits } from '#app/ui/pipes/currency-format';
import { Totals } from '#app/ui/totals/totals';
import { totalsRows } from './totals-rows';

/**
 * One object for all that is read from the store, so a single signal serves the whole component.
 * The default covers settings that are still undefined, which lets `format` and `deposit` take
 * them apart without a check.
 */
const selectSurroundings = createSelector(
  selectSettingsData,
  selectStoreSettings,
  selectAuthUser,
  selectOnline,
  (appSettings, settings = {}, user, isOnline) => ({ appSettings, settings, user, isOnline }),
);

/** What a placed order comes to. Who may not see prices sees none of it. */
@Component({
  selector: 'kav-order-totals',
  imports: [Totals, TranslatePipe],
  template: `
    @if (maySeePrices()) {
      <kav-totals [label]="'order-details.totals' | translate" [lines]="rows()" />
      @if (deposit(); as sum) {
        <p class="totals__note">
          @if (order().status === delivered) {
            {{ 'shared.totals.note-empties-deposit-delivered' | translate }}
          } @else {
            {{ 'shared.totals.note-empties-deposit' | translate: { sum } }}
            <button class="button button--link" type="button" (click)="showTerms()">
              {{ 'shared.totals.note-empties-deposit-terms-of-use' | translate }}
            </button>
          }
        </p>
      }
    }
  `,
})
export class OrderTotals {
  /**
   * Read once, when the component is created; unlike the store's data, a later change of it would
   * not redraw the rows.
   */
  private readonly configuration = inject(ConfigurationService).getCurrentConfiguration();
  private readonly currencyFormat = inject(CurrencyFormatPipe);
  private readonly features = inject(FeaturesService);
  private readonly modalService = inject(ModalService);
  private readonly surroundings = inject(Store).selectSignal(selectSurroundings);
  private readonly textOf = injectTexts();

  readonly order = input.required<Order>();
  /**
   * Not enough by itself: the pallet line also needs the country's rules, the user's outlet and a
   * `calculatedPackageValueSource` other than `None`.
   */
  readonly showPalletTotal = input(false);

  /**
   * Lets the template compare with the enum, which it cannot reach by itself.
   */
  protected readonly delivered = OrderStatus.Delivered;
  protected readonly maySeePrices = inject(Permissions).maySeePrices;
  /** Orders that were paid with points count those. */
  private readonly format = computed(() => {
    const { currencyFormat, loyaltyCurrencyFormat } = this.surroundings().settings;
    return this.order().isBonusPointsOrder ? loyaltyCurrencyFormat : currencyFormat;
  });
  /**
   * Null hides the whole note, so an order without a deposit, or with one of 0, gets none. The sum
   * is the full deposit, even where the row in the table shows the balance after returned empties.
   */
  protected readonly deposit = computed(() => {
    const { emptiesDepositTotal } = this.order();
    const isExplained = this.surroundings().settings.showEmptiesDepositInformationNote;
    return emptiesDepositTotal && isExplained ? this.write(emptiesDepositTotal) : null;
  });
  /**
   * `totalsRows` calls both writers while this is computed, which makes the currency format a
   * dependency too: another format writes all amounts anew.
   */
  protected readonly rows = computed(() => {
    const { appSettings, isOnline, settings, user } = this.surroundings();
    return totalsRows(this.order(), {
      settings,
      isOnline,
      country: this.configuration,
      addsDelivery: Boolean(appSettings.addFixedDeliveryChargeToOrderTotal),
      returnsEmpties: this.features.ReturnEmpties,
      ignoresOfflineDiscounts: this.features.EnableVRXIntegration,
      countsPallets:
        Boolean(rulesIn(this.configuration).countsPalletsInTotals) &&
        this.showPalletTotal() &&
        Boolean(user?.contact?.outlet?.showCalculatedPackageValue) &&
        settings.calculatedPackageValueSource !== 'None',
      unknown: this.textOf('ui.not-known'),
      write: (amount) => this.write(amount),
      // `write` expects minor units, so amounts of a simulation are converted first. The
      // conversion needs a format; until there is one the number goes through unchanged.
      writeMajor: (amount) => {
        const format = this.format();
        return this.write(format ? toMinorUnits(amount, format) : amount);
      },
    });
  });

  protected showTerms(): void {
    this.modalService.toggleModal(ModalId.termsAndConditions, true);
  }

  private write(amount: number): string {
    return this.currencyFormat.transform(amount, this.format());
  }
}
