/*
 * Follows the cart's warnings from a stored error to the text on the page, through plain strings,
 * coded messages, closing and an empty description. Each new error replaces the one before it.
 */
import { TestBed } from '@angular/core/testing';
import { provideTranslateService, TranslateService } from '@ngx-translate/core';
import { type CartError, cartError } from '#app/cart/index';
import { startStore } from '../../../testing/store-test-bed';
import { CartWarnings } from './cart-warnings';

it('says why the server refuses the cart, names no code, and can be closed', async () => {
  const { store } = startStore(provideTranslateService({ lang: 'en' }));
  // Only 'Known' has a translation, so the other messages show what happens when the lookup falls
  // back.
  TestBed.inject(TranslateService).setTranslation('en', { cart: { errors: { Known: 'Too many kegs' } } });
  const fixture = TestBed.createComponent(CartWarnings);
  const element = fixture.nativeElement as HTMLElement;
  const warnings = async (error: CartError) => {
    store.dispatch(cartError(error));
    await fixture.whenStable();
    // The label of the close button appears as its bare key, having no translation here, and is
    // taken out to leave the warnings alone.
    return element.textContent?.replaceAll('ui.modal.close', '').trim();
  };
  expect(await warnings(['StockLevelHasBeenChanged', 'No truck on Friday'])).toBe('No truck on Friday');
  expect(await warnings([{ errorCode: 'Known' }, { errorCode: 'Unknown' }])).toBe('Too many kegs');
  element.querySelector('button')?.click();
  await fixture.whenStable();
  expect(element.textContent?.trim()).toBe('');
  expect(await warnings([{ errorCode: 'Unknown', description: '' }])).toBe('');
  // The empty text could also come from an alert without words; the missing button shows that no
  // alert was drawn.
  expect(element.querySelector('button')).toBeNull();
});
