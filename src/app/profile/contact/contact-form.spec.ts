/*
 * Mounts ContactForm on a test store and checks which subjects it offers, for whom an unsent
 * message is kept, and when that message is dropped. The topics are put in by dispatching
 * feedbackTopicsFetched, since the form stays away until they are there. The signed-in user is
 * played by the user id in localStorage, which the tests set before the form is destroyed or
 * created and clear at the end.
 */
import { TestBed } from '@angular/core/testing';
import { ConfigurationService } from '#app/core/config/configuration-service';
import { StorageKey } from '#app/core/config/storage-key';
import { keptWork } from '#app/core/session/kept-work';
import { startStore } from '../../../testing/store-test-bed';
import { feedbackTopicsFetched } from '../feedback-topics/actions';
import { ContactForm } from './contact-form';

/**
 * The translation key itself is expected on screen, as the tests load no texts for it.
 */
const deletion = 'shared.feedback.account-deletion';

// Columns are the country, the server's topics and the options expected. In CZ the deletion is
// added last unless the server already lists it; an empty list gets a general topic in front of
// it. IT adds nothing, so with no topics there is no form, written as undefined.
it.each([
  ['CZ', ['Delivery'], ['Delivery', deletion]],
  ['CZ', [deletion, 'Delivery'], [deletion, 'Delivery']],
  ['CZ', [], ['profile.any-topic', deletion]],
  ['IT', ['Delivery'], ['Delivery']],
  ['IT', [], undefined],
])('in %s offers the subjects %j as %j, once they are there', async (country, topics, offered) => {
  const { store } = startStore({
    provide: ConfigurationService,
    useValue: { getCurrentConfiguration: () => country },
  });
  const fixture = TestBed.createComponent(ContactForm);
  await fixture.whenStable();
  const element = fixture.nativeElement as HTMLElement;
  // Before the dispatch the list is not there, and neither is the form.
  expect(element.querySelector('form')).toBeNull();
  store.dispatch(feedbackTopicsFetched(topics));
  await fixture.whenStable();
  element.querySelector<HTMLElement>('[role=combobox]')?.click();
  await fixture.whenStable();
  const options = [...element.querySelectorAll('[role=option]')].map(({ textContent }) => textContent.trim());
  expect(element.querySelector('form') ? options : undefined).toEqual(offered);
});

it.each([
  ['waits for its writer, who has looked something up', 'u-1', 'u-1', 'The kegs leak'],
  ['is not for the next user', 'u-1', 'u-2', ''],
  ['ends with a sign-out', '', 'u-1', ''],
])('an unsent message %s', async (_, leaving, coming, shown) => {
  const { store } = startStore();
  // Opens the form as a visit to the page would; calling it again stands for coming back.
  const open = async () => {
    const fixture = TestBed.createComponent(ContactForm);
    store.dispatch(feedbackTopicsFetched(['Delivery']));
    await fixture.whenStable();
    return { fixture, field: (fixture.nativeElement as HTMLElement).querySelector('textarea') };
  };
  const { fixture, field } = await open();
  if (field) field.value = 'The kegs leak';
  field?.dispatchEvent(new Event('input'));
  // Has to come before destroy, because the form puts its message away while it is being
  // destroyed.
  localStorage.setItem(StorageKey.userId, leaving);
  fixture.destroy();

  localStorage.setItem(StorageKey.userId, coming);
  expect((await open()).field?.value).toBe(shown);
  localStorage.clear();
});

it('keeps no message that arrives after its writer has left', async () => {
  const { http, store } = startStore();
  const unsent = keptWork<object>(StorageKey.unsentMessage);
  localStorage.setItem(StorageKey.userId, 'u-1');
  // Put away before the form exists, so that its constructor takes it back and the submit below
  // finds a valid form.
  unsent.keep({ subject: 'Delivery', message: 'The kegs leak' });
  const fixture = TestBed.createComponent(ContactForm);
  store.dispatch(feedbackTopicsFetched(['Delivery']));
  await fixture.whenStable();
  (fixture.nativeElement as HTMLElement).querySelector('form')?.dispatchEvent(new Event('submit'));
  fixture.destroy();
  // The request is still open here, so leaving has kept the message once more; the answer flushed
  // next must remove it.
  expect(unsent.find()).not.toBeNull();
  http.expectOne({ method: 'POST' }).flush({});
  await vi.waitFor(() => expect(unsent.find()).toBeNull());
  localStorage.clear();
});
