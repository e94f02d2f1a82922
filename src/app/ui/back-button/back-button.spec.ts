import { Location } from '@angular/common';
import { TestBed } from '@angular/core/testing';
import { provideRouter, Router } from '@angular/router';
import { startStore } from '../../../testing/store-test-bed';
import { BackButton } from './back-button';

describe('BackButton', () => {
  let location: Location;
  let router: Router;

  beforeEach(() => {
    startStore(provideRouter([{ path: '**', children: [] }]));
    location = TestBed.inject(Location);
    router = TestBed.inject(Router);
  });

  async function goBack(inputs: Record<string, unknown>): Promise<string> {
    const fixture = TestBed.createComponent(BackButton);
    for (const [name, value] of Object.entries(inputs)) fixture.componentRef.setInput(name, value);
    await fixture.whenStable();
    fixture.nativeElement.querySelector('button').click();
    await fixture.whenStable();
    return location.path();
  }

  it('goes back in the history, but never out of the client', async () => {
    await router.navigateByUrl('/cart');
    expect(await goBack({ fromHistory: true, backLink: '/brands' })).toBe('/brands');
    await router.navigateByUrl('/checkout');
    expect(await goBack({ fromHistory: true })).toBe('/brands');
    await router.navigateByUrl('/cart', { replaceUrl: true });
    expect(await goBack({ fromHistory: true, backLink: '/orders' })).toBe('/orders');
  });

  it.each([
    ['/performance/tlp/on-going', '/performance/tlp'],
    ['/performance/promotion-tracking', '/performance'],
    ['/orders', ''],
  ])('leads from %s to "%s"', async (from, to) => {
    await router.navigateByUrl(from);
    expect(await goBack({})).toBe(to);
  });
});
