/*
 * Lets a distributor set the prices of one product, with the state of the editing held in a
 * PriceEdit of its own. The product goes into it on init, an effect copies its prices and the
 * typed text into the form fields, and saving passes the resulting prices to the store. A save can
 * outlast the dialog, so what follows it depends on whether the component still exists. If the
 * prices turn out to have changed meanwhile, the dialog is opened again with the newer ones.
 */
import {
  ChangeDetectorRef,
  Component,
  computed,
  DestroyRef,
  effect,
  inject,
  input,
  OnInit,
} from '@angular/core';
import { FormControl, ReactiveFormsModule } from '@angular/forms';
import { Store } from '@ngrx/store';
import { TranslatePipe } from '@ngx-translate/core';
import type { ProductRecord } from '#app/api/catalog/types';
import type { ProductAvailability } from '#app/api/distributor/types';
import { ProductService } from '#app/catalog/index';
import { injectTexts } from '#app/core/language/texts';
import { TranslateFallbackPipe } from '#app/core/language/translate-fallback';
import { onlyNumber } from '#app/core/text/typed-number';
import { ProductImage, ProductMeasures } from '#app/products/index';
import { AlertComponent } from '#app/ui/alert/alert';
import { ButtonComponent } from '#app/ui/button/button';
import { InputComponent } from '#app/ui/input/input';
import { type ModalAction, ModalFoot } from '#app/ui/modals/foot/modal-foot';
import type { ClosingContent } from '#app/ui/modals/modal-definition';
import { ModalId } from '#app/ui/modals/modal-id';
import { ModalService } from '#app/ui/modals/modal-service';
import { CurrencyFormatPipe } from '#app/ui/pipes/currency-format';
import { UnsavedDialog } from '#app/ui/modals/unsaved-dialog';
import { HeaderNotificationsService } from '#app/ui/toast/notifications-service';
import { PriceEdit, pricesSaved } from './price-edit';
import { Buyer, buyers, groupOf, pricesOf } from './product-prices';

/** Sets what a product costs: one price for all customers, or one for each group of them. */
@Component({
  selector: 'kav-theme-product-price-modal',
  imports: [
    AlertComponent,
    ButtonComponent,
    CurrencyFormatPipe,
    InputComponent,
    ModalFoot,
    ProductImage,
    ProductMeasures,
    ReactiveFormsModule,
    TranslateFallbackPipe,
    TranslatePipe,
  ],
  providers: [PriceEdit],
  templateUrl: './price-modal.html',
  styleUrl: './price-modal.css',
})
export class PriceModal implements ClosingContent, OnInit {
  private readonly changeDetector = inject(ChangeDetectorRef);
  private readonly destroyRef = inject(DestroyRef);
  private readonly money = inject(CurrencyFormatPipe);
  private readonly modalService = inject(ModalService);
  private readonly notifications = inject(HeaderNotificationsService);
  private readonly productService = inject(ProductService);
  private readonly store = inject(Store);
  private readonly textOf = injectTexts();
  protected readonly edit = inject(PriceEdit);

  readonly product = input.required<ProductAvailability>();

  protected readonly measures = computed(() =>
    this.productService.getProductMeasures(this.product().product ?? ({} as ProductRecord)),
  );

  protected readonly actions = computed((): ModalAction[] => [
    {
      caption: this.edit.isSubDistributor()
        ? 'distributor.product-price-modal.buttons.save-prices'
        : 'distributor.catalog.save-changes',
      look: 'main',
      isBarred: this.edit.isSaving(),
      run: () => void this.save(),
    },
  ]);

  protected readonly buyers = buyers;
  /** The open one takes a price, the others show theirs. */
  protected readonly fields = {
    'all-customers': new FormControl(''),
    'sub-distributor': new FormControl(''),
    outlet: new FormControl(''),
  };
  protected readonly groupOf = groupOf;
  protected readonly onlyNumber = onlyNumber;

  constructor() {
    // Runs again whenever the opened buyer, the typed text, the prices or the currency change.
    // emitEvent is off so that valueChanges does not report these writes as if somebody had typed
    // them.
    effect(() => {
      for (const buyer of buyers) this.fields[buyer].setValue(this.textFor(buyer), { emitEvent: false });
    });
    inject(UnsavedDialog).watch(this.edit, {
      id: ModalId.productPrice,
      closeRequested: () => this.closeRequested(),
    });
  }

  /**
   * A required input cannot be read in the constructor yet, so the editing begins here.
   */
  ngOnInit(): void {
    this.edit.begin(this.product());
  }

  /** Prices that are on their way need no dialog: what becomes of them is told all the same. */
  async closeRequested(): Promise<void> {
    const isUnsaved = this.edit.hasChanges() && !this.edit.isSaving();
    // Three kinds of answer: false when there was nothing to ask, null when the question was left
    // without a decision, otherwise an object with isAgreed. Null keeps the dialog open, false or
    // a refusal closes it without saving, and agreement saves.
    const answer = isUnsaved && (await this.modalService.ask(ModalId.confirmationModal));
    if (answer === null) return;
    if (!answer || !answer.isAgreed) this.modalService.toggleModal(ModalId.productPrice, false);
    // The dialog says then what ends, and waits for another press.
    else if (this.edit.endsOthers()) this.edit.finish();
    else await this.save();
  }

  /**
   * The opened field shows the text just as it was typed, so formatting never gets in the way of
   * typing. For the others a missing price, or one of 0, leaves the field empty.
   */
  private textFor(buyer: Buyer): string {
    if (this.edit.opened() === buyer) return this.edit.typed();
    const price = this.edit.prices()[buyer];
    return price ? this.money.transform(price, this.edit.currency()) : '';
  }

  protected async save(): Promise<void> {
    const product = this.product();
    const label = product.productName;
    // Nothing to go on with when this yields no step: the dialog stays as it is, and the store is
    // told nothing.
    const step = await this.edit.save();
    if (!step) return;
    // Comes before the checks below, so the store learns the prices whether or not the dialog is
    // still there.
    this.store.dispatch(pricesSaved(step.prices));
    // The later spread wins: the prices of the step replace those the product was opened with.
    if (step.hasChanged) return this.tellNewer({ ...product, ...step.prices });
    // The dialog may have been closed during the await. A notification then takes the place of the
    // closing and of the modal that follows it.
    if (this.destroyRef.destroyed) {
      const value = this.textOf('shared.modals.update-pice.title');
      return this.notifications.showNotification(this.textOf('ui.labelled', { label, value }));
    }
    this.modalService.toggleModal(ModalId.productPrice, false);
    this.modalService.toggleModal(ModalId.updatePriceModal, true);
  }

  /** The dialog goes on with the prices that somebody else has set, and with what was set here. */
  private tellNewer(product: ProductAvailability): void {
    // Opens the dialog with the newer product only while this component lives; the notice below is
    // shown in either case.
    if (!this.destroyRef.destroyed) this.modalService.toggleModal(ModalId.productPrice, true, product);
    const now = pricesOf(product);
    // Buyers without a price are left out. Each of the others becomes a formatted price with its
    // group in brackets, and if none is left, the text for "not set up" stands in for the list.
    const prices = buyers
      .filter((buyer) => now[buyer])
      .map((buyer) => {
        const group = this.textOf(`distributor.catalog.user-groups.${groupOf(buyer)}`);
        return `${this.money.transform(now[buyer], this.edit.currency())} (${group})`;
      });
    const none = this.textOf('distributor.product-price-modal.price-not-set-up');
    this.modalService.toggleModal(ModalId.notifyMe, true, {
      isNotification: true,
      title: product.productName,
      content: this.textOf('distributor.product-price-modal.changed', {
        prices: prices.length ? prices : none,
      }),
    });
  }

  /** The first press opens the field, the second one takes what it holds. */
  protected set(buyer: Buyer, row: HTMLElement): void {
    if (this.edit.opened() === buyer) this.edit.finish();
    else this.edit.open(buyer);
    // Within the press: later, a phone opens no keyboard, and the first digits typed are lost.
    this.changeDetector.detectChanges();
    // A press that closes the field may leave no input in the row, and then there is nothing to
    // focus.
    row.querySelector('input')?.focus();
  }

  /**
   * For a sub-distributor submitting saves at once. For others it does the same as a press on the
   * row's button, opening or finishing the field, and only while canSet allows it.
   */
  protected submit(buyer: Buyer, row: HTMLElement): void {
    if (!this.edit.isSubDistributor()) return this.edit.canSet() ? this.set(buyer, row) : undefined;
    if (this.edit.canSave()) void this.save();
  }
}
