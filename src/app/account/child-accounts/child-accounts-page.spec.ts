/*
 * Checks that typing into the search of the child accounts dispatches nothing, and that submitting
 * it asks for the typed keyword.
 */
import { TestBed } from '@angular/core/testing';
import { authUserGetChildContacts } from '#app/core/auth-state/actions';
import { startStore } from '../../../testing/store-test-bed';
import { ChildAccountsPage } from './child-accounts-page';

it('searches child accounts once asked to, not while typing', async () => {
  const { store } = startStore();
  const dispatched = vi.spyOn(store, 'dispatch');
  const fixture = TestBed.createComponent(ChildAccountsPage);
  const element = fixture.nativeElement as HTMLElement;
  await fixture.whenStable();
  // Creating the page has already loaded the list, and that dispatch must not count as one caused
  // by typing.
  dispatched.mockClear();
  const field = element.querySelector<HTMLInputElement>('[role=search] input');
  if (field) field.value = 'Eva';
  field?.dispatchEvent(new Event('input'));
  expect(dispatched).not.toHaveBeenCalled();
  element.querySelector<HTMLButtonElement>('[role=search] [type=submit]')?.click();
  expect(dispatched).toHaveBeenCalledWith(authUserGetChildContacts({ take: 999, skip: 0, keyword: 'Eva' }));
});
