/*
 * Checks how the news that a line was changed elsewhere reaches the user, and what ends it.
 * LineNews.tell marks a line, the page draws a note for it at the next drawing, and shownAlert
 * reads what the alert strip says instead of the note or besides it. The store has to be started
 * before the page is created, and the page drawn again after tell.
 */
import { Component, inject, input, signal } from '@angular/core';
import { TestBed } from '@angular/core/testing';
import { provideRouter, Router } from '@angular/router';
import type { Action } from '@ngrx/store';
import { NEVER } from 'rxjs';
import type { Cart, LineItem } from '#app/api/carts/types';
import { cartFetched, cartOrdered, LineNews } from '#app/cart/index';
import { authUserLogout } from '#app/core/auth-state/actions';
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

/**
 * Angular creates projected content even where no ng-content takes it in. With showsField false,
 * the note still runs its ngOnInit, but on an element outside the document.
 */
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
  // The page already stands by now, so it is this news that brings the note.
  lineNews.tell([beer]);
  await fixture.whenStable();
  const page = fixture.nativeElement as HTMLElement;
  // One of the two is expected, not both: the note in the page with no alert, or the alert with no
  // note.
  expect([page.querySelector('kav-changed-note') !== null, shownAlert()?.key]).toEqual([showsField, message]);
});

it('a note on a page that its user is about to leave is said by the alert strip, too', () => {
  // The guard never answers, so the navigation is still under way when the note is drawn.
  startStore(provideRouter([{ path: 'checkout', children: [], canActivate: [() => NEVER] }]));
  const fixture = TestBed.createComponent(Page);
  const { beer, lineNews } = fixture.componentInstance;
  // A tick draws the page without waiting for that navigation, which has no end.
  TestBed.tick();
  void TestBed.inject(Router).navigateByUrl('/checkout');
  lineNews.tell([beer]);
  TestBed.tick();
  const page = fixture.nativeElement as HTMLElement;
  expect([page.querySelector('kav-changed-note') !== null, shownAlert()?.key]).toEqual([
    true,
    'cart.changed-elsewhere',
  ]);
});

it.each<[string, Action]>([
  [
    'an order',
    cartOrdered({ cart: {} as Cart, changesBuffer: { pending: [], processing: [], changedItems: [] } }),
  ],
  ['the session', authUserLogout()],
])('a note ends with %s', (_, action) => {
  const { store } = startStore();
  const lineNews = TestBed.inject(LineNews);
  store.dispatch(cartFetched({ id: 'cart-1', storeId: 's-1', items: [] as LineItem[] } as Cart));
  lineNews.tell([{ productId: 'beer' }]);
  store.dispatch(action);
  expect(lineNews.isChanged({ productId: 'beer' })).toBe(false);
});
