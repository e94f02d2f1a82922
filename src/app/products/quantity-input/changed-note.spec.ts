import { Component, inject, input, signal } from '@angular/core';
import { TestBed } from '@angular/core/testing';
import { type Event as RouterEvent, NavigationEnd, NavigationStart, Router } from '@angular/router';
import type { Subject } from 'rxjs';
import { LineNews } from '#app/cart/index';
import { shownAlert } from '../../../testing/shown-alert';
import { startStore } from '../../../testing/store-test-bed';
import { ChangedNote } from './changed-note';

/** Some pages show a line without the quantity field that stands between its tags. */
@Component({
  selector: 'kav-line',
  template: `@if (showsField()) {
    <ng-content />
  }`,
})
class Line {
  readonly showsField = input.required<boolean>();
}

@Component({
  imports: [ChangedNote, Line],
  template: `
    <kav-line [showsField]="showsField()">
      <div>
        @if (lineNews.isChanged(beer)) {
          <kav-changed-note [line]="beer" />
        }
      </div>
    </kav-line>
  `,
})
class Page {
  readonly lineNews = inject(LineNews);
  readonly showsField = signal(true);
  readonly beer = { productId: 'beer' };
}

it.each([
  ['itself where it is seen', true, undefined],
  ['nothing where it is in no page, so the alert strip does', false, 'cart.changed-elsewhere'],
])('a note says %s', async (_, showsField, message) => {
  startStore();
  const fixture = TestBed.createComponent(Page);
  const { beer, lineNews, showsField: shows } = fixture.componentInstance;
  shows.set(showsField);
  await fixture.whenStable();
  lineNews.tell([beer]);
  await fixture.whenStable();
  const page = fixture.nativeElement as HTMLElement;
  expect([page.querySelector('kav-changed-note') !== null, shownAlert()?.key]).toEqual([showsField, message]);
});

it('a note that came while the next page was loading is said there', async () => {
  startStore();
  const fixture = TestBed.createComponent(Page);
  const { beer, lineNews, showsField } = fixture.componentInstance;
  const router = TestBed.inject(Router).events as Subject<RouterEvent>;
  await fixture.whenStable();
  router.next(new NavigationStart(1, '/checkout'));
  lineNews.tell([beer]);
  await fixture.whenStable();
  expect(shownAlert()).toBeNull();
  showsField.set(false);
  router.next(new NavigationEnd(1, '/checkout', '/checkout'));
  await fixture.whenStable();
  expect(shownAlert()?.key).toBe('cart.changed-elsewhere');
});
