/*
 * Renders product tiles through a small host component and checks the texts and quantities of
 * order lines on several pages. Each test calls start with a page and features, then sets the
 * host's signals and waits until the fixture is stable before it reads the text. The shared line
 * is built so that ordered, delivered and invoiced figures lead to different totals, which shows
 * which of them was used.
 */
import { Component, signal } from '@angular/core';
import { ComponentFixture, TestBed } from '@angular/core/testing';
import { type ProductPageName, ProductService } from '#app/catalog/index';
import { FeatureName } from '#app/core/config/feature-name';
import { OPCO_CONFIGURATION, opcoConfiguration } from '#app/core/config/opco-configuration';
import { StandingPage } from '#app/core/router-state/standing-page';
import { settingsFetched } from '#app/core/settings/actions';
import { settingsWith } from '../../../../testing/settings-with';
import { startStore } from '../../../../testing/store-test-bed';
import { ProductTile } from '../product-tile';
import type { TileRecord } from '../tile';

/**
 * At 600 each, the 8 ordered come to 4800 and the 6 delivered to 3600; the invoice discount of 100
 * brings the latter to 3500. Tests spread this object and override fields, so a changed number
 * here shifts the expected totals below.
 */
const line = {
  id: 'l-1',
  productId: 'p-1',
  sku: '1',
  name: 'Lager',
  isInStock: true,
  packageSize: 24,
  quantity: 8,
  deliveredQuantity: 6,
  listPrice: 600,
  salePrice: 600,
  invoiceExtendedPrice: 3600,
  invoiceDiscountTotal: 100,
  hasInvoice: true,
} as TileRecord;

/**
 * The projected element stands in for the quantity field that a parent normally passes in; its
 * text 'ordered' is looked for below.
 */
@Component({
  imports: [ProductTile],
  template: `
    <kav-product
      [pageName]="page()"
      [isReadOnly]="true"
      [orderHasInvoice]="hasInvoice()"
      [isVanSalesMan]="isVanSalesMan()"
      [product]="product()"
      [showDeliveredColumn]="isDelivered()"
    >
      <i quantity>ordered</i>
    </kav-product>
  `,
})
class Host {
  readonly page = signal<ProductPageName>('ConfirmCustomerOrderModal');
  readonly product = signal(line);
  readonly hasInvoice = signal(false);
  readonly isDelivered = signal(true);
  readonly isVanSalesMan = signal(false);
}

describe('lines of an order', () => {
  let fixture: ComponentFixture<Host>;

  // Settings go into the store before the component exists, so the first rendering already knows
  // the features. Extra providers must be configured before this call, because creating the
  // component fixes the test module.
  async function start(page: ProductPageName, ...features: FeatureName[]) {
    const { store } = startStore();
    store.dispatch(settingsFetched(settingsWith(...features)));
    fixture = TestBed.createComponent(Host);
    fixture.componentInstance.page.set(page);
    await fixture.whenStable();
  }
  // Runs of white space become one blank, so the expectations don't depend on how the templates
  // are indented.
  const text = (): string => fixture.nativeElement.textContent.replace(/\s+/g, ' ');

  // Invoiced: 3500 for 6 sent, so 3 cost 1750, and 9 are held at 6 for 3500. Not invoiced: 4416
  // for 8 is 552 each, so 5 cost 2760, and 9 are held at 8 for 4416. That is below 8 times 600,
  // which shows that the line's own total counts and not the unit price. A gift shows its text
  // instead of a sum.
  it.each<[string, Partial<TileRecord>, sent: number, [entered: string, total: string][]]>([
    [
      'invoiced',
      { hasInvoice: true },
      6,
      [
        ['3', '1750'],
        ['9', '3500'],
      ],
    ],
    [
      'in the order, promotion and all',
      { hasInvoice: false, extendedPrice: 4416 },
      8,
      [
        ['5', '2760'],
        ['9', '4416'],
      ],
    ],
    ['given', { hasInvoice: false, isGift: true }, 8, [['5', 'shared.product.free-price']]],
  ])('asks how much of a line has arrived, at the price %s', async (_, more, sent, entries) => {
    await start('ConfirmCustomerOrderModal');
    // The order and the line each carry an invoice flag, and the test keeps the two in step.
    fixture.componentInstance.hasInvoice.set(Boolean(more.hasInvoice));
    fixture.componentInstance.product.set({ ...line, ...more });
    await fixture.whenStable();
    const confirmed: number[] = [];
    TestBed.inject(ProductService).changeProductQuantityEvent.subscribe(({ quantity }) =>
      confirmed.push(quantity),
    );
    const field: HTMLInputElement = fixture.nativeElement.querySelector('input');
    expect(field.value).toBe(String(sent));
    for (const [entered, total] of entries) {
      // Focus, input and blur together imitate a person who enters a number and leaves the field.
      field.dispatchEvent(new Event('focus'));
      field.value = entered;
      field.dispatchEvent(new Event('input'));
      field.dispatchEvent(new Event('blur'));
      await fixture.whenStable();
      expect(text()).toMatch(new RegExp(`shared.product.total ?${total}`));
    }
    // Exactly one event is expected for each entry, in order and capped: entering 3 and then 9
    // with 6 sent gives 3 and 6.
    expect(confirmed).toEqual(entries.map(([entered]) => Math.min(Number(entered), sent)));
  });

  it.each<[string, FeatureName[], string]>([
    ['what was invoiced', [], '3500'],
    ['nothing where the price is hidden', [FeatureName.EnableDiscountCalculationWhenPriceIsHidden], '0'],
  ])('shows a distributor as delivered %s', async (_, features, amount) => {
    // The host's delivered column is on by default, so the line is a delivered one from the start.
    await start('DistributorConfirmedOrderModal', ...features);
    const delivered = fixture.nativeElement.querySelector('.product__column--delivered');
    expect(delivered.lastElementChild.textContent).toBe(amount);
    expect(text()).toContain('ordered');
    // Both fields bear the name of the product.
    const groups = fixture.nativeElement.querySelectorAll('[role=group]');
    expect([...groups].map(({ ariaLabel }) => ariaLabel)).toEqual([
      'shared.product.confirmed',
      'shared.product.delivered',
    ]);
  });

  it('shows what a line costs before it is delivered, also where quantities have the price', async () => {
    // A changed copy is provided, which leaves the shared configuration as it was for other tests.
    const configuration = { ...opcoConfiguration, currentConfigurationName: 'MZUB' };
    TestBed.configureTestingModule({ providers: [{ provide: OPCO_CONFIGURATION, useValue: configuration }] });
    await start('OrderModal');
    // 4700 differs from 8 times 600, so finding it proves that the total comes from the line and
    // is not multiplied out.
    fixture.componentInstance.product.set({ ...line, extendedPrice: 4700 });
    fixture.componentInstance.isDelivered.set(false);
    await fixture.whenStable();
    expect(text()).toMatch(/8 × ?Lager.*4700/);
    fixture.componentInstance.product.set({ ...line, isGift: true });
    await fixture.whenStable();
    expect(text()).toContain('shared.product.free-price');
  });

  it.each<[string, ProductPageName, boolean]>([
    ['leaves it out of a new order', 'DistributorNewOrderModal', false],
    ['tells it of another one that news have opened', 'DistributorConfirmedOrderModal', true],
  ])('knows the price of a package above the list of new orders, and %s', async (_, page, isTold) => {
    const url = signal('/distributor/new-orders/CO1');
    TestBed.configureTestingModule({ providers: [{ provide: StandingPage, useValue: { url } }] });
    await start(page);
    fixture.componentInstance.product.set({ ...line, placedPrice: 600 });
    fixture.componentInstance.isDelivered.set(false);
    await fixture.whenStable();
    expect(text()).toContain('4800');
    // The blanks around 600 keep it from matching inside a longer number. Both pages stand on the
    // same url, so only the page name decides whether the unit price appears.
    expect(text().includes(' 600 ')).toBe(isTold);
  });

  it('counts for a van sales man what he hands over, also while the order is on its way', async () => {
    await start('DistributorConfirmedOrderModal');
    const { isDelivered, isVanSalesMan, product } = fixture.componentInstance;
    // The host is read-only, so the salesman's count is the delivered 6, and 6 times 600 gives
    // 3600. 4800 would mean that the ordered 8 had been used.
    product.set({ ...line, placedPrice: 600, hasInvoice: false });
    isDelivered.set(false);
    isVanSalesMan.set(true);
    await fixture.whenStable();
    expect(text()).toContain('3600');
    expect(text()).not.toContain('4800');
  });
});
