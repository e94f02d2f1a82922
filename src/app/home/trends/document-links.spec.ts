/*
 * Clicks a document link inside inserted HTML and checks which address DocumentLinks gives out.
 * Only the first row has an origin that the deployment lists; the others differ in host or scheme,
 * give nothing, and must not even request a key.
 */
import { Component } from '@angular/core';
import { TestBed } from '@angular/core/testing';
import { of } from 'rxjs';
import { Deployment } from '#app/core/config/deployment';
import { MarketingService } from '#app/marketing/index';
import { DocumentLinks } from './document-links';

@Component({
  imports: [DocumentLinks],
  template: `<div kavDocumentLinks [innerHTML]="html" (openDocument)="opened = $event"></div>`,
})
class Article {
  html = '';
  opened?: string;
}

it.each([
  ['https://docs.example.test/a.html?', 'https://docs.example.test/a.html?sig=abc'],
  ['https://docs.example.test.evil.test/a.html?', undefined],
  ['http://docs.example.test/a.html?', undefined],
  ['javascript:alert(1)', undefined],
])('opens %s as %s, and asks for a key only then', async (address, opened) => {
  const getDocumentKey = vi.fn(() => of('sig=abc'));
  TestBed.configureTestingModule({
    providers: [
      { provide: MarketingService, useValue: { getDocumentKey } },
      {
        provide: Deployment,
        useValue: { read: () => Promise.resolve({ documentHosts: ['https://docs.example.test'] }) },
      },
    ],
  });
  const fixture = TestBed.createComponent(Article);
  // The address stands in value, where the directive reads it; it ends in '?', so the key can
  // simply be appended.
  fixture.componentInstance.html = `<a class="blob-url" title="List" value="${address}">List</a>`;
  fixture.detectChanges();
  (fixture.nativeElement as HTMLElement).querySelector('a')?.click();
  // The list of hosts comes from a promise, so the output follows the click only some microtasks
  // later.
  await Promise.resolve();
  await Promise.resolve();
  expect(fixture.componentInstance.opened).toBe(opened);
  expect(getDocumentKey).toHaveBeenCalledTimes(opened ? 1 : 0);
});
