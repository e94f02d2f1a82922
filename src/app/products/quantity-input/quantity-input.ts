import { LiveAnnouncer } from '@angular/cdk/a11y';
import { Component, computed, inject, input, linkedSignal, OnDestroy, output, signal } from '@angular/core';
import { TranslatePipe } from '@ngx-translate/core';
import type { LineItem } from '#app/api/carts/types';
import type { ProductRecord } from '#app/api/catalog/types';
import { CartErrorService, LineNews, TabActivity } from '#app/cart/index';
import {
  type AddMethod,
  type AddToCartEvent,
  type ChangeQuantityEvent,
  packagesInOne,
  type ProductPageName,
  type RemoveFromCartEvent,
} from '#app/catalog/index';
import { ConfigurationService } from '#app/core/config/configuration-service';
import { OPCO_CONFIGURATION } from '#app/core/config/opco-configuration';
import { PageName } from '#app/core/config/page-name';
import { injectCountryRules } from '#app/core/country/inject-country-rules';
import { FeaturesService } from '#app/core/features/features-service';
import { injectTexts } from '#app/core/language/texts';
import { asServerCounts } from '#app/core/quantity/units';
import { StandingPage } from '#app/core/router-state/standing-page';
import { readNumber } from '#app/core/text/typed-number';
import { trackingData, withModifiers } from '#app/ui/bem';
import { Icon } from '#app/ui/icon/icon';
import { writeQuantity } from '#app/ui/pipes/quantity-format';
import { uniqueId } from '#app/ui/unique-id';
import { ProductUnits } from '../product-tile/units/product-units';
import { AllFields } from './all-fields';
import { ChangedNote } from './changed-note';
import { reachedLimit } from './reached-limit';
import { QuantityNotes } from './quantity-notes';
import { QuantityService } from './quantity-service';

interface FieldSource {
  held: string;
  /** The cart has not answered yet. */
  isWaiting: boolean;
  reset?: { quantity: number } | null;
  /** A record that has the last word on what stands in the field. */
  deciding?: ProductRecord;
}

/**
 * Sets how much of a product is ordered. It shows packages and emits what the cart counts; the host passes the
 * event on to `ProductService.setQuantity`.
 */
@Component({
  selector: 'kav-quantity-input',
  imports: [ChangedNote, Icon, QuantityNotes, TranslatePipe],
  templateUrl: './quantity-input.html',
  // The row or card around it opens the product's details.
  host: { '(click)': '$event.stopPropagation()' },
})
export class QuantityInput implements OnDestroy {
  private readonly fields = inject(AllFields);
  private readonly features = inject(FeaturesService);
  private readonly lineNews = inject(LineNews);
  private readonly tabActivity = inject(TabActivity);
  private readonly cartErrorService = inject(CartErrorService);
  private readonly quantityService = inject(QuantityService);
  private readonly units = inject(ProductUnits);
  private readonly configuration = inject(ConfigurationService).getCurrentConfiguration();
  private readonly rules = injectCountryRules();
  private readonly options = inject(OPCO_CONFIGURATION);
  private readonly announcer = inject(LiveAnnouncer);
  private readonly words = injectTexts();

  readonly readonly = input(false);
  readonly product = input<ProductRecord>();
  /** What is counted, for screen readers, where that is no product. */
  readonly name = input<string>();
  /** What the cart holds now, in packages. */
  readonly quantity = input<number>();
  /** The chosen unit of measure, or the product where it has none. */
  readonly id = input<string>();
  readonly productId = input<string>();
  readonly sku = input<string>();
  readonly isVanSalesMan = input(false);
  readonly maxInputValue = input(99_999);
  readonly minInputValue = input(0);
  readonly isEmpties = input(false);
  readonly isUpdateQuantityBaseOnProduct = input(false);
  readonly showWeightBlock = input(false);
  readonly pageName = input<ProductPageName>();
  /** Each new record takes its quantity off the field; with 0, the field shows again what the cart holds. */
  readonly resetCount = input<{ quantity: number } | null>();
  /** "wide" fills its place, "plain" leaves the counted quantity without colour. */
  readonly modifier = input('');

  readonly addToCart = output<AddToCartEvent>();
  readonly sendChangeQuantity = output<ChangeQuantityEvent>();
  readonly removeFromCart = output<RemoveFromCartEvent>();

  private readonly url = inject(StandingPage).url;
  /** The buttons say of what they bring one more by the name of the field. */
  protected readonly fieldId = uniqueId('quantity');
  private addMethod?: AddMethod;
  private isTyping = false;
  private readonly isTouched = signal(false);
  /** For the cart to answer what the user has chosen here: the other fields need not look again. */
  private readonly isWaiting = computed(() => this.isTouched() && this.fields.areWaiting());

  private readonly packagesInOne = computed(() => {
    const product = this.product();
    const place = { configuration: this.configuration, pageName: this.pageName(), url: this.url() };
    return product ? packagesInOne(product, place) : 1;
  });
  private readonly quantityOfUnit = computed(() => {
    if (!this.options.updateQuantityBaseOnProduct || !this.isUpdateQuantityBaseOnProduct()) return undefined;
    const { unitCurrent, unitsOfMeasure } = this.product() ?? {};
    return unitsOfMeasure?.find(({ packageType }) => packageType === unitCurrent?.packageType)?.quantity;
  });
  /** The quantity as the user counts it: whole pallets and loads where the product is ordered by those. */
  private readonly held = computed(() => {
    const quantity = this.quantityOfUnit() ?? this.quantity() ?? 0;
    return quantity / this.packagesInOne();
  });
  private readonly heldText = computed(() => this.textOf(this.held()));
  /** One of which nothing is ordered, or a row of an order: whoever discards his changes may have typed here last. */
  private readonly deciding = computed(() => {
    const product = this.product();
    const isEmptied = product?.quantity === 0 && !product.unitsOfMeasure;
    return isEmptied || product?.rowKey ? product : undefined;
  });
  /** What the user wants shows at once; the cart's answer has the last word, also when it has taken nothing. */
  protected readonly text = linkedSignal<FieldSource, string>({
    source: () => ({
      held: this.heldText(),
      isWaiting: this.isWaiting(),
      reset: this.resetCount(),
      deciding: this.deciding(),
    }),
    computation: ({ held, isWaiting, reset }, previous) => {
      // A late answer must not mix with the digits of a new number.
      if (this.isTyping && previous) return previous.value;
      const isReset = reset?.quantity && previous && reset !== previous.source.reset;
      if (isReset) return this.textOf(readNumber(previous.value) - reset.quantity);
      return isWaiting && previous?.source.held === held ? previous.value : held;
    },
  });
  /** What the text means that is being typed. */
  private readonly typed = signal<number | null>(null);
  /** What stands in the field, also while it is being typed. */
  readonly number = computed(() => this.typed() ?? readNumber(this.text()));
  /** Some products are sold by the half crate too. */
  protected readonly takesParts = computed(() => {
    const { firstQuantityStep = 1, secondQuantityStep = 1 } = this.product() ?? {};
    return firstQuantityStep % 1 !== 0 || secondQuantityStep % 1 !== 0;
  });

  /** For screen readers. */
  protected readonly label = computed(() =>
    this.words('shared.quantity-input.aria-label', { name: this.name() ?? this.product()?.name ?? '' }),
  );
  protected readonly hasButtons = computed(
    () => this.fields.settings()?.showPlusMinusButtonsForQuantityInput,
  );
  /** The sidebar beside the catalogue may only report. */
  protected readonly isReport = computed(
    () =>
      this.rules.fixesCartBesideCatalogue &&
      this.pageName() === PageName.CARTSIDEBAR &&
      this.url().includes('/brands/all'),
  );
  protected readonly isLocked = this.fields.areLocked;
  protected readonly isAtLimit = computed(
    () =>
      this.features.ValidateProductLimitOrderQuantity &&
      reachedLimit(this.cartErrorService, this.fields.cart(), this.product()?.sku),
  );
  /** An order keeps its only product. */
  protected readonly canRemove = computed(() => this.minInputValue() <= 0);
  protected readonly canLower = computed(() => !this.isLocked() && this.number() > this.minInputValue());
  protected readonly canRaise = computed(
    () => !this.isLocked() && !this.isAtLimit() && this.number() < this.maxInputValue(),
  );

  protected readonly line = computed(() => ({
    productId: this.productId() || this.id() || '',
    purchaseOrderNumber: (this.product() as Partial<LineItem> | undefined)?.purchaseOrderNumber,
  }));
  protected readonly isChangedElsewhere = computed(() => this.lineNews.isChanged(this.line()));

  protected readonly plusTracking = computed(() =>
    trackingData('button_click', 'Add to Cart', this.pageName()),
  );
  protected readonly minusTracking = computed(() =>
    trackingData('button_click', 'Remove from Cart', this.pageName()),
  );
  protected readonly classes = computed(() =>
    withModifiers('quantity-input', this.modifier(), {
      counted: this.number() > 0,
      readonly: this.readonly() || this.isReport(),
      field: !this.hasButtons() && !this.readonly(),
      empties: this.isEmpties(),
    }),
  );

  /** Escape and the browser's Back take the field away without leaving it first. */
  ngOnDestroy(): void {
    if (this.isTyping) this.sendTyped();
  }

  protected startTyping(field: HTMLInputElement): void {
    if (this.readonly()) return;
    this.isTyping = true;
    field.value = '';
  }

  /** The field reports each change, and Backspace while it is empty. Keys that only move leave it as it is. */
  protected type(field: HTMLInputElement): void {
    if (this.readonly()) return;
    this.addMethod = 'inserted amount';
    if (!field.value) {
      field.value = '0';
      // The next digit takes its place.
      field.select();
    }
    // The field has room for a sign between five digits, and for no sixth one.
    if (/^\p{Nd}{6}$/u.test(field.value)) field.value = field.value.slice(0, 5);
    // The text stays as it is typed: without its sign, half a crate would become five.
    this.text.set(field.value);
    const typed = readNumber(field.value);
    this.typed.set(Math.min(this.takesParts() ? typed : Math.trunc(typed), this.maxInputValue()));
  }

  protected endTyping(field: HTMLInputElement): void {
    if (this.readonly()) return;
    this.isTyping = false;
    if (!field.value) this.text.set(this.heldText());
    this.sendTyped();
    field.value = this.text();
  }

  /** The keyboard of a phone closes, and the focus goes nowhere: nothing else would say what is ordered now. */
  protected confirm(field: HTMLInputElement): void {
    field.blur();
    this.say();
  }

  protected step(method: 'plus button' | 'minus button'): void {
    if (!(method === 'plus button' ? this.canRaise() : this.canLower())) return;
    this.noteActivity();
    this.addMethod = method;
    const value = this.number();
    if (!(value >= 0 && value <= this.maxInputValue())) return;
    const next = this.nextValue(value, method);
    this.text.set(this.textOf(next));
    // With the last one, the line may go that says which product it was.
    if (next) void this.announcer.announce(this.text());
    else this.say();
    if (this.isVanSalesMan() || (next && (this.quantity() ?? 0) > 0)) this.sendChange();
    else if (next) this.addToCart.emit(this.addition(next));
    else this.remove();
  }

  protected remove(): void {
    this.isTouched.set(true);
    this.text.set('0');
    const product = this.product();
    if (product) this.units.takeOut(product);
    const [id, productId, addMethod] = [this.id(), this.productId(), this.addMethod];
    this.removeFromCart.emit(productId ? { id, productId, addMethod } : { quantity: 0, addMethod });
  }

  private say(): void {
    const values = { label: this.label(), value: this.text() };
    void this.announcer.announce(this.words('ui.labelled', values));
  }

  private nextValue(value: number, method: AddMethod): number {
    const { firstQuantityStep, secondQuantityStep } = this.product() ?? {};
    const isRaised = method === 'plus button';
    // After one and a half pallets come two.
    const whole = isRaised ? Math.floor(value) : Math.ceil(value);
    const from = this.packagesInOne() > 1 ? whole : value;
    const next = isRaised
      ? this.quantityService.incrementQuantityValue(from, firstQuantityStep, secondQuantityStep)
      : this.quantityService.decrementQuantityValue(from, firstQuantityStep, secondQuantityStep);
    return Math.min(Math.max(next, 0), this.maxInputValue());
  }

  private sendTyped(): void {
    this.noteActivity();
    const typed = this.typed();
    this.typed.set(null);
    if (typed !== null) this.text.set(this.textOf(typed));
    if (!this.number() && !this.canRemove()) this.text.set(this.heldText());
    // Both are cut to two decimals: a quantity that nobody touched must not count as a new one.
    const isNew = this.text() !== this.heldText();
    // The press before may still be on its way.
    if (isNew || (typed !== null && this.isWaiting())) this.sendChange();
  }

  private sendChange(): void {
    if (!this.number()) return this.remove();
    this.sendChangeQuantity.emit({
      id: this.id(),
      productId: this.productId(),
      quantity: this.inCartUnits(this.number()),
      sku: this.sku(),
      addMethod: this.addMethod,
      isCartUpdate: true,
    });
  }

  private addition(number: number): AddToCartEvent {
    const [productId, addMethod] = [this.id(), this.addMethod];
    return productId
      ? { productId, quantity: this.inCartUnits(number), addMethod }
      : { quantity: number, addMethod };
  }

  private inCartUnits(number: number): number {
    const packages = number * this.packagesInOne();
    return asServerCounts(packages, this.product()?.packageSize, this.features.UsePackagesWithCartsAndOrders);
  }

  private noteActivity(): void {
    this.isTouched.set(true);
    this.tabActivity.catchUp();
    this.tabActivity.mark();
  }

  private textOf(quantity: number): string {
    const isPart = quantity > 0 && quantity < 1;
    return writeQuantity(quantity, isPart ? null : this.fields.settings()?.currencyFormat);
  }
}
