/*
 * Drives the quantity field through a host that plays the cart: the test sets what is held,
 * presses or types, and compares the recorded events with the text in the field. The host never
 * takes over an emitted quantity by itself, so a test calls hold for an answer and leaves it out
 * where the cart is silent or refuses. The start function fills the store before it creates the
 * host, so a test has to set the shared cart, separator and button variables before calling it.
 * Unless the cart counts packages, emitted numbers are pieces, 24 to the package.
 */
import { LiveAnnouncer } from '@angular/cdk/a11y';
import { Component, signal } from '@angular/core';
import { ComponentFixture, TestBed } from '@angular/core/testing';
import { Store } from '@ngrx/store';
import { TranslateService } from '@ngx-translate/core';
import type { Cart, LineItem } from '#app/api/carts/types';
import type { ProductRecord } from '#app/api/catalog/types';
import type { CurrencyFormat } from '#app/api/settings/types';
import { cartAddPendingChanges, cartClearProcessChanges, cartFetched, cartPending } from '#app/cart/index';
import { FeatureName } from '#app/core/config/feature-name';
import { StorageKey } from '#app/core/config/storage-key';
import { settingsFetched, settingsStoreFetched } from '#app/core/settings/actions';
import { settingsWith } from '../../../testing/settings-with';
import { startStore } from '../../../testing/store-test-bed';
import { QuantityInput } from './quantity-input';

const lager = { id: 'p-1', sku: '100001', packageSize: 24 } as ProductRecord;
/**
 * Below one package these steps lead from 0 to a quarter, then to a half, then to 1.
 */
const withParts = { ...lager, firstQuantityStep: 0.25, secondQuantityStep: 0.5 };

@Component({
  imports: [QuantityInput],
  template: `
    <kav-quantity-input
      productId="p-1"
      [id]="id()"
      [isVanSalesMan]="isVanSalesMan()"
      [maxInputValue]="max()"
      [minInputValue]="min()"
      [product]="product()"
      [quantity]="quantity()"
      (addToCart)="events.push(['add', $event.quantity])"
      (removeFromCart)="events.push(['remove'])"
      (sendChangeQuantity)="events.push(['change', $event.quantity])"
    />
  `,
})
class Host {
  readonly id = signal<string | undefined>('p-1');
  readonly product = signal(lager);
  readonly quantity = signal(0);
  readonly max = signal(99_999);
  readonly min = signal(0);
  readonly isVanSalesMan = signal(false);
  /**
   * In the order in which they were emitted. A removal has no number.
   */
  readonly events: [string, number?][] = [];
}

describe('QuantityInput', () => {
  let fixture: ComponentFixture<Host>;
  let host: Host;
  let cart: Partial<Cart>;
  let decimalSeparator: string | undefined;
  let hasButtons: boolean;

  beforeEach(() => {
    cart = { id: 'cart-1', items: [] };
    decimalSeparator = ',';
    hasButtons = true;
  });

  // The change is made before the first drawing, so the field starts with those values instead of
  // being updated to them.
  async function start(change: (host: Host) => void = () => undefined, ...features: FeatureName[]) {
    const { store } = startStore();
    store.dispatch(cartFetched(cart as Cart));
    store.dispatch(settingsFetched(settingsWith(...features)));
    const currencyFormat = { decimalSeparator } as CurrencyFormat;
    const settings = { showPlusMinusButtonsForQuantityInput: hasButtons, currencyFormat };
    store.dispatch(settingsStoreFetched([{ id: 's-1', settings }]));
    fixture = TestBed.createComponent(Host);
    host = fixture.componentInstance;
    change(host);
    await fixture.whenStable();
  }
  const field = (): HTMLInputElement => fixture.nativeElement.querySelector('input');
  // The label is matched by its ending.
  const button = (name: 'minus' | 'plus'): HTMLButtonElement =>
    fixture.nativeElement.querySelector(`[aria-label$=${name}]`);
  // The buttons say by aria-disabled that they are off, so the disabled property would tell
  // nothing here.
  const isOff = (name: 'minus' | 'plus') => button(name).ariaDisabled === 'true';
  async function press(name: 'minus' | 'plus') {
    button(name).click();
    await fixture.whenStable();
  }
  // The cart's answer, in packages.
  async function hold(quantity: number) {
    host.quantity.set(quantity);
    await fixture.whenStable();
  }
  // Plays one visit to the field, from focus to blur, without a drawing in between. A digit of any
  // script or a decimal sign changes the value and fires input; another key, such as Backspace,
  // fires keyup alone. A value set by script is not cut to maxLength, which is how six digits get
  // in.
  function typed(...keys: string[]) {
    field().dispatchEvent(new Event('focus'));
    for (const key of keys) {
      if (/^[\p{Nd}.,٫]$/u.test(key)) {
        field().value += key;
        field().dispatchEvent(new Event('input'));
      }
      field().dispatchEvent(new KeyboardEvent('keyup', { key }));
    }
    field().dispatchEvent(new Event('blur'));
  }

  it('goes up and down in the steps of the product, and emits pieces', async () => {
    await start((host) => host.product.set(withParts));
    await press('plus');
    // A quarter of 24 is 6 pieces. It goes out as an addition because nothing is held yet; the
    // presses below start from a held quantity and go out as changes.
    expect(host.events).toEqual([['add', 6]]);
    for (const [packages, pieces] of [
      [0.25, 12],
      [0.5, 24],
      [1, 48],
    ] as const) {
      await hold(packages);
      await press('plus');
      expect(host.events.at(-1)).toEqual(['change', pieces]);
    }
    await hold(0.25);
    await press('minus');
    expect([host.events.at(-1), field().value]).toEqual([['remove'], '0']);
  });

  // The step starts from the text in the field. 2.625 stands there as 2.62, one more is 3.62, and
  // 3.62 × 24 = 86.88 goes out as 87 pieces, as the exact 3.625 would.
  it.each<[string, string | undefined, number, string, number]>([
    ['the country writes it', ',', 1.5, '1,5', 60],
    ['many decimals it has, where nobody knows yet how to write it', undefined, 2.625, '2.62', 87],
  ])('goes on from a part above one, however %s', async (_, separator, packages, text, pieces) => {
    decimalSeparator = separator;
    await start((host) => host.quantity.set(packages));
    expect(field().value).toBe(text);
    await press('plus');
    expect(host.events).toEqual([['change', pieces]]);
  });

  // Focus empties the field, so leaving it untouched has to bring the 3 back without an event.
  // Backspace in the empty field writes a 0 and thereby removes the product. Of 123456 the first
  // five digits count: 12345 × 24 = 296,280.
  it.each<[string, string[], [string, number?][], string]>([
    ['the Tab key that led into the field', ['Tab'], [], '3'],
    ['keys that only move', ['Shift', 'ArrowLeft', 'Escape'], [], '3'],
    ['nothing', [], [], '3'],
    ['Backspace in the empty field', ['Backspace'], [['remove']], '0'],
    ['the same number', ['3'], [], '3'],
    ['a number', ['2', '5', '0'], [['change', 6000]], '250'],
    ['six digits', [...'123456'], [['change', 296_280]], '12345'],
    ['the digits of an Arabic keyboard', ['٢', '٥'], [['change', 600]], '25'],
    ['those of a Burmese and a Khmer one', ['၂', '៥'], [['change', 600]], '25'],
  ])('after %s it holds what was meant', async (_, keys, events, text) => {
    await start((host) => host.quantity.set(3));
    typed(...keys);
    await fixture.whenStable();
    expect([host.events, field().value]).toEqual([events, text]);
  });

  // With a minimum above 0, a typed 0 gives way to the held quantity, so nothing is sent. Other
  // numbers below the minimum do go out: 2 is less than 5 and is sent as 48 pieces.
  it.each<[string, string[], [string, number?][], string]>([
    ['an emptied field', ['Backspace'], [], '3'],
    ['a nought', ['0'], [], '3'],
    ['fewer than one usually begins with', ['2'], [['change', 48]], '2'],
  ])('keeps the only product of an order after %s', async (_, keys, events, text) => {
    await start((host) => {
      host.quantity.set(3);
      host.min.set(5);
    });
    typed(...keys);
    await fixture.whenStable();
    expect([host.events, field().value]).toEqual([events, text]);
  });

  it.each([
    [0, 1],
    [1, 0],
  ])('without plus and minus, a product of which %d stays can be removed %d times', async (min, count) => {
    hasButtons = false;
    await start((host) => {
      host.quantity.set(3);
      host.min.set(min);
    });
    // With plus and minus switched off, the one button that can be left is the one that removes,
    // and it needs a minimum of 0.
    expect(fixture.nativeElement.querySelectorAll('button')).toHaveLength(count);
  });

  // Without a part among its steps, a product takes the whole number: 2.5 becomes 2, or 48 pieces.
  // A sign before three digits separates thousands, so 1.000 is 1000. The last column has the
  // comma of the country, but a quantity below one is written without the country's format and
  // keeps its point.
  it.each<[string, number | undefined, number, string]>([
    ['2.5', 0.5, 60, '2,5'],
    ['2,5', 0.25, 60, '2,5'],
    ['٢٫٥', 0.5, 60, '2,5'],
    ['0.5', 0.5, 12, '0.5'],
    ['2.5', undefined, 48, '2'],
    ['1,5', 1, 24, '1'],
    ['12.', 0.5, 288, '12'],
    ['1.000', undefined, 24_000, '1000'],
    ['1 000', 0.5, 24_000, '1000'],
    ['10.000', undefined, 240_000, '10000'],
  ])('orders for %s typed of a product with the step %s %d pieces', async (text, step, pieces, shown) => {
    await start((host) => host.product.set({ ...lager, firstQuantityStep: step }));
    field().dispatchEvent(new Event('focus'));
    for (const key of text) {
      // A browser holds typing to maxLength but not a value set by script, so the cut is made
      // here.
      field().value = (field().value + key).slice(0, field().maxLength);
      field().dispatchEvent(new Event('input'));
      // Drawing after each key shows that no redraw rewrites a half-typed number, such as "12." on
      // its way to a decimal.
      await fixture.whenStable();
    }
    expect(field().value).toBe(text);
    field().dispatchEvent(new Event('blur'));
    await fixture.whenStable();
    expect([host.events, field().value]).toEqual([[['change', pieces]], shown]);
  });

  // With both steps the way down from 1 leads over a half, which is 12 pieces. With a first step
  // of 0.5 alone it leads straight to 0, and that is a removal.
  it.each([
    ['half a one, where that is the second step', withParts, ['change', 12]],
    ['none, where half a one is the only step', { ...lager, firstQuantityStep: 0.5 }, ['remove']],
  ])('goes from one crate back to %s', async (_, product, event) => {
    await start((host) => {
      host.product.set(product);
      host.quantity.set(1);
    });
    await press('minus');
    expect(host.events).toEqual([event]);
  });

  it('sends a number once with Enter, and lets the keyboard of a phone close', async () => {
    await start((host) => host.quantity.set(3));
    // It needs the real focus: blur() fires its event only on the element that has it, and that
    // event is what sends the number.
    field().focus();
    field().value = '5';
    field().dispatchEvent(new Event('input'));
    field().dispatchEvent(new KeyboardEvent('keyup', { key: 'Enter' }));
    // Enter leads to blur and blur sends, so a second sending on Enter itself would show up as a
    // second event.
    expect([host.events, document.activeElement]).toEqual([[['change', 120]], document.body]);
  });

  it('says what is ordered now, and of what where the keyboard leaves the field or the line goes', async () => {
    const texts = { 'quantity-input': { 'aria-label': 'Quantity, {{ name }}' } };
    await start((host) => host.product.set({ ...lager, name: 'Lager' }));
    const translateService = TestBed.inject(TranslateService);
    translateService.setTranslation('en', { ui: { labelled: '{{ label }}: {{ value }}' }, shared: texts });
    translateService.use('en');
    const announce = vi.spyOn(TestBed.inject(LiveAnnouncer), 'announce');
    field().focus();
    field().value = '1';
    field().dispatchEvent(new Event('input'));
    field().dispatchEvent(new KeyboardEvent('keyup', { key: 'Enter' }));
    await hold(1);
    await press('plus');
    await hold(2);
    await press('minus');
    await press('minus');
    // Enter and the step down to 0 name the product with the number; the other steps say the
    // number alone. The second press on minus starts from the 1 in the field, although 2 are still
    // held.
    expect(announce.mock.calls.flat()).toEqual(['Quantity, Lager: 1', '2', '1', 'Quantity, Lager: 0']);
  });

  it('keeps a number whose dialog or page goes before the field is left', async () => {
    await start((host) => host.quantity.set(3));
    field().dispatchEvent(new Event('focus'));
    field().value = '25';
    field().dispatchEvent(new Event('input'));
    // No blur comes before this, so ngOnDestroy has to send what was typed: 25 × 24 = 600.
    fixture.destroy();
    expect(host.events).toEqual([['change', 600]]);
  });

  it('orders nothing anew for a visitor who only passes through', async () => {
    // Four thirds are shown cut to two decimals. The field compares texts, not numbers, and so
    // finds nothing new when it is left untouched.
    await start((host) => host.quantity.set(4 / 3));
    typed();
    await hold(0);
    // A typed 0 where nothing is held equals what the field showed, so no removal goes out either.
    typed('0');
    expect(host.events).toEqual([]);
  });

  it('lets no late answer mix with a new number, and none after a refusal', async () => {
    await start((host) => host.quantity.set(3));
    field().dispatchEvent(new Event('focus'));
    field().value = '1';
    field().dispatchEvent(new Event('input'));
    // An answer that comes amid typing. The field keeps the 1, and on blur the 1 is compared with
    // the 7 now held and sent as 24 pieces.
    await hold(7);
    expect(field().value).toBe('1');
    field().dispatchEvent(new Event('blur'));
    expect(host.events).toEqual([['change', 24]]);
    await hold(0);
    await press('plus');
    expect(field().value).toBe('1');
    // The held quantity was 0 and remains 0, so it cannot tell the field of the refusal. A new
    // record with a quantity of 0 and no units does, and the 1 gives way.
    host.product.set({ ...lager, quantity: 0 });
    await fixture.whenStable();
    expect(field().value).toBe('0');
  });

  // The held quantity is 3 throughout. What brings the 3 back is a new record with a rowKey, even
  // though its contents equal those of the old one; the 7 has by then gone out as 168 pieces.
  it('shows what an order holds where the tap that leaves the field discards the changes', async () => {
    await start((host) => {
      host.product.set({ ...lager, rowKey: 'row', quantity: 3 });
      host.quantity.set(3);
    });
    field().dispatchEvent(new Event('focus'));
    field().value = '7';
    field().dispatchEvent(new Event('input'));
    await fixture.whenStable();
    field().dispatchEvent(new Event('blur'));
    // Nothing of the change has been drawn yet.
    host.product.set({ ...lager, rowKey: 'row', quantity: 3 });
    await fixture.whenStable();
    expect([host.events, field().value]).toEqual([[['change', 168]], '3']);
  });

  // While changes are pending and the held quantity stays the same, the field keeps the user's 1.
  // Once they are cleared, it shows what is held, here still 0, since the host was given nothing
  // new.
  it('shows a new quantity until the cart has answered, and then what the cart took', async () => {
    await start();
    await press('plus');
    const buffer = { pending: [{ productId: 'p-1', quantity: 24 }], processing: [], changedItems: [] };
    TestBed.inject(Store).dispatch(cartAddPendingChanges(buffer));
    await fixture.whenStable();
    expect(field().value).toBe('1');
    TestBed.inject(Store).dispatch(cartClearProcessChanges({ ...buffer, pending: [] }));
    await fixture.whenStable();
    expect(field().value).toBe('0');
  });

  it('goes on from what it shows when the answer to one press meets the next', async () => {
    await start();
    const store = TestBed.inject(Store);
    const pending = [{ productId: 'p-1', quantity: 24 }];
    await press('plus');
    store.dispatch(cartAddPendingChanges({ pending, processing: [], changedItems: [] }));
    await fixture.whenStable();
    store.dispatch(cartClearProcessChanges({ pending: [], processing: [], changedItems: [] }));
    host.quantity.set(1);
    // Nothing of it has been drawn yet.
    button('plus').click();
    // The second press still finds an input of 0 and thus goes out as an addition, but it counts
    // on from the 1 in the field: 2 packages are 48 pieces. Going by the input would have sent 24
    // again.
    expect(host.events).toEqual([
      ['add', 24],
      ['add', 48],
    ]);
  });

  it('takes back a step that the cart has not answered yet', async () => {
    await start((host) => host.quantity.set(3));
    await press('plus');
    await press('minus');
    // The step back to 3 is sent although 3 are held, because the 4 before it is already on its
    // way.
    expect(host.events.map(([, quantity]) => quantity)).toEqual([96, 72]);
    await hold(0);
    await press('plus');
    const pending = [{ productId: 'p-1', quantity: 24 }];
    TestBed.inject(Store).dispatch(cartAddPendingChanges({ pending, processing: [], changedItems: [] }));
    await fixture.whenStable();
    typed('0');
    // The typed 0 equals the held 0, which alone would send nothing. As the cart still has an
    // addition to answer, the removal is sent all the same.
    expect(host.events.at(-1)).toEqual(['remove']);
  });

  it('emits packages where the cart counts those, and never more than allowed', async () => {
    await start((host) => host.max.set(10), FeatureName.UsePackagesWithCartsAndOrders);
    typed('2', '5');
    await fixture.whenStable();
    // 25 is cut to the maximum of 10. That goes out as 10 packages, not as 240 pieces, and plus is
    // off at the maximum.
    expect([host.events, field().value, isOff('plus')]).toEqual([[['change', 10]], '10', true]);
  });

  it('lets a van salesman use small steps too, and emits the plain number without an id', async () => {
    await start((host) => {
      host.product.set(withParts);
      host.isVanSalesMan.set(true);
      host.quantity.set(1);
    });
    await press('minus');
    // Half a package is 12 pieces.
    expect(host.events).toEqual([['change', 12]]);
    host.isVanSalesMan.set(false);
    host.id.set(undefined);
    await hold(0);
    await press('plus');
    // Without an id the number is not converted: a quarter stays 0.25 instead of becoming 6
    // pieces.
    expect(host.events.at(-1)).toEqual(['add', 0.25]);
  });

  // The locks are listed as minus, plus, field. A reached limit stops plus alone, so the quantity
  // can still be lowered or typed, and it counts only where the sku in the error is that of the
  // product.
  it.each<[string, Partial<Cart>, boolean[]]>([
    ['an agreed cart', { orderType: 'BCS', itemsCount: 1 }, [true, true, true]],
    ['an empty agreed cart', { orderType: 'BCS', itemsCount: 0 }, [false, false, false]],
    ['a reached limit', { items: [limitedLine('100001')] }, [false, true, false]],
    ['the limit of another product', { items: [limitedLine('2')] }, [false, false, false]],
  ])('locks minus, plus and field for %s', async (_, more, locked) => {
    cart = { ...cart, ...more };
    await start((host) => host.quantity.set(1), FeatureName.ValidateProductLimitOrderQuantity);
    expect([isOff('minus'), isOff('plus'), field().disabled]).toEqual(locked);
  });

  it('has the cart read again when another tab has been busy since', async () => {
    await start();
    // Session storage belongs to one tab and local storage is shared, so the higher number there
    // stands for later activity in another tab.
    sessionStorage.setItem(StorageKey.tabTimestamp, '1');
    localStorage.setItem(StorageKey.tabTimestamp, '2');
    const dispatch = vi.spyOn(TestBed.inject(Store), 'dispatch');
    await press('plus');
    await press('plus');
    // The first press catches up and then marks this tab as active, so the second finds nothing to
    // catch up with.
    expect(dispatch.mock.calls).toEqual([[cartPending()]]);
  });
});

/**
 * A cart line with nothing but the error for a reached limit; the sku inside says which product it
 * concerns.
 */
function limitedLine(sku: string): LineItem {
  return {
    validationErrors: [
      {
        errorCode: 'KavProductLimitOrderQuantityError',
        parameters: { productLimitOrderQuantityError: { sku } },
      },
    ],
  } as unknown as LineItem;
}
