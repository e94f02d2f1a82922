/*
 * Checks that a failed picture gives way to the placeholder and returns once the browser reports a
 * network again.
 */
import { inputBinding } from '@angular/core';
import { TestBed } from '@angular/core/testing';
import { ProductImage } from './product-image';

describe('picture of a product', () => {
  it('comes back with the network', async () => {
    const fixture = TestBed.createComponent(ProductImage, {
      bindings: [inputBinding('imgURL', () => '/beer.png')],
    });
    await fixture.whenStable();
    const picture = (fixture.nativeElement as HTMLElement).querySelector('img');
    // Signals reach the page only with the next rendering, so the helper waits for that before it
    // reads the address.
    const shownAfter = async (happen: () => void) => {
      happen();
      await fixture.whenStable();
      return picture?.getAttribute('src');
    };
    expect(await shownAfter(() => picture?.dispatchEvent(new Event('error')))).toContain('placeholder');
    expect(await shownAfter(() => window.dispatchEvent(new Event('online')))).toBe('/beer.png');
  });
});
