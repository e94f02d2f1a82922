/*
 * Renders the badge with the English texts and compares the name it shows; a status without a
 * known name leaves it empty.
 */
import { TestBed } from '@angular/core/testing';
import { TranslateService } from '@ngx-translate/core';
import english from '../i18n/en-US.json';
import { OrderStatusBadge } from './order-status';

it.each([
  ['delivered.distributor.partialdelivered', 'Delivered in part'],
  ['cancelled.distributor.credit-limit', 'Cancelled'],
  ['On the way', 'On the way'],
  ['on-the-moon.distributor.default', ''],
])('calls the status "%s" "%s"', (orderStatus, name) => {
  TestBed.inject(TranslateService).setTranslation('en', english);
  const badge = TestBed.createComponent(OrderStatusBadge);
  // Set before the first detectChanges, so the badge has its status when it is first drawn.
  badge.componentRef.setInput('orderStatus', orderStatus);
  badge.detectChanges();
  expect((badge.nativeElement as HTMLElement).textContent.trim()).toBe(name);
});
