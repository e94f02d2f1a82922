/*
 * Creates the component twice in one test bed and follows a closed suggestion from the first to
 * the second. The first reply is shown and closed, after which the second request has to exclude
 * its ids.
 */
import { TestBed } from '@angular/core/testing';
import { ActivatedRoute, convertToParamMap } from '@angular/router';
import { startStore } from '../../../testing/store-test-bed';
import { SuggestedInsight } from './suggested-insight';

const path = '/storefrontapi/kav/marketing/insights/suggested-insight';
const item = (code: string, color?: string) => ({ id: `${code}-id`, code, name: code, color });

it('offers what fits the search, leads there, and does not offer what was closed again', async () => {
  const snapshot = { queryParamMap: convertToParamMap({ search: 'stout' }) };
  const { http } = startStore({
    provide: ActivatedRoute,
    useValue: { snapshot },
  });
  const show = async (reply: object) => {
    const fixture = TestBed.createComponent(SuggestedInsight);
    // The component asks in its constructor, so the request is pending before anything is drawn.
    const request = http.expectOne(path);
    request.flush(reply);
    await fixture.whenStable();
    return { page: fixture.nativeElement as HTMLElement, body: request.request.body, fixture };
  };

  const { body, fixture, page } = await show({
    insight: item('dark', 'ff0;x'),
    promotion: item('six', '0a0a0a'),
  });
  expect(body).toEqual({ keyword: 'stout', excludeIds: [] });
  // The template puts the promotion first, although the reply names the insight first.
  expect([...page.querySelectorAll('a')].map((link) => link.getAttribute('href'))).toEqual([
    '/promotions/six',
    '/trends/dark',
  ]);
  const close = page.querySelector('button');
  // The insight's colour "ff0;x" fails the pattern, and the promotion's valid one is not used in
  // its place.
  expect(close?.style.color).toBe('');
  close?.click();
  await fixture.whenStable();
  expect(page.querySelector('a')).toBeNull();

  const second = await show({});
  expect(second.body).toEqual({ keyword: 'stout', excludeIds: ['dark-id', 'six-id'] });
  // An empty reply is turned into null, so not even the button is drawn.
  expect(second.page.querySelector('button')).toBeNull();
});
