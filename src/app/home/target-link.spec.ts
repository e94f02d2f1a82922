/*
 * Clicks a link with TargetLink and checks where it leads: to a new tab, on in the same tab, or
 * through the router. The router is replaced, so its calls show which targets the directive has
 * taken over from the browser.
 */
import { Component } from '@angular/core';
import { TestBed } from '@angular/core/testing';
import { Router } from '@angular/router';
import { TargetLink } from './target-link';

@Component({
  imports: [TargetLink],
  template: `<a [kavTarget]="target" [staysInTab]="staysInTab">Offer</a>`,
})
class Page {
  target = '';
  staysInTab = false;
}

// The last column lists what the router was given; it is empty for outside addresses, which the
// browser follows itself.
it.each<[string, boolean, string | null, string[]]>([
  ['https://tours.example.test/', false, '_blank', []],
  ['https://tours.example.test/', true, null, []],
  ['/promotions/ten-plus-one', false, null, ['/promotions/ten-plus-one']],
  // Never run: the router knows no such page.
  ['javascript:alert(1)', false, null, ['javascript:alert(1)']],
])('leads to %s (in the same tab: %s)', (target, staysInTab, window, visited) => {
  const navigateByUrl = vi.spyOn(TestBed.inject(Router), 'navigateByUrl').mockResolvedValue(true);
  // Angular warns on the console when it rewrites the javascript: address in href.
  vi.spyOn(console, 'warn').mockReturnValue();
  const fixture = TestBed.createComponent(Page);
  Object.assign(fixture.componentInstance, { target, staysInTab });
  fixture.detectChanges();
  const link = (fixture.nativeElement as HTMLElement).querySelector('a');
  // The test itself stays where it is.
  (fixture.nativeElement as HTMLElement).addEventListener('click', (event) => event.preventDefault());
  link?.click();
  expect(link?.protocol).not.toBe('javascript:');
  expect(link?.getAttribute('target')).toBe(window);
  expect(navigateByUrl.mock.calls.map(([address]) => address)).toEqual(visited);
});
