/*
 * Checks the way out of a failed load in the information dialog. The first request is answered
 * with a 500, the button of the failure notice must send a second one, and its content must then
 * show.
 */
import { TestBed } from '@angular/core/testing';
import { EMPTY } from 'rxjs';
import { settingsLanguageChange } from '#app/core/settings/actions';
import { startStore } from '../../../testing/store-test-bed';
import { LegalAgreementHub } from '../agreements/legal-agreement-hub';
import { InformationModal } from './information-modal';

it('offers another try where the document did not arrive', async () => {
  // Both streams complete at once, so no notice of a changed document can set off a load here.
  const hub = { termsAndConditionsChanged$: EMPTY, privacyPolicyChanged$: EMPTY };
  const { http, store } = startStore({ provide: LegalAgreementHub, useValue: hub });
  store.dispatch(settingsLanguageChange({ code: 'vi-VN', name: 'Tiếng Việt', isRightToLeft: false }));
  const fixture = TestBed.createComponent(InformationModal);
  fixture.componentRef.setInput('type', 'RefundPolicy');
  const element = fixture.nativeElement as HTMLElement;
  // Retries until the request has gone out, since expectOne throws while none is open. A matched
  // request leaves the open list, so the second call finds only the repeated one.
  const next = () => vi.waitFor(() => http.expectOne(({ url }) => url.includes('refund')));
  await fixture.whenStable();
  (await next()).flush(null, { status: 500, statusText: 'Broken' });
  await vi.waitFor(() => expect(element.querySelector('kav-failed-load button')).not.toBeNull());
  element.querySelector<HTMLButtonElement>('kav-failed-load button')?.click();
  (await next()).flush({ content: '<p>Money back</p>' });
  await vi.waitFor(() => expect(element.textContent).toContain('Money back'));
});
