import { TestBed } from '@angular/core/testing';
import { authUserLogout } from '#app/core/auth-state/actions';
import { ConfigurationService } from '#app/core/config/configuration-service';
import { StorageKey } from '#app/core/config/storage-key';
import { noteRunOut } from '#app/core/session/run-out';
import { startStore } from '../../../testing/store-test-bed';
import { feedbackTopicsFetched } from '../feedback-topics/actions';
import { ContactForm } from './contact-form';

const deletion = 'shared.feedback.account-deletion';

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
  expect(element.querySelector('form')).toBeNull();
  store.dispatch(feedbackTopicsFetched(topics));
  await fixture.whenStable();
  element.querySelector<HTMLElement>('[role=combobox]')?.click();
  await fixture.whenStable();
  const options = [...element.querySelectorAll('[role=option]')].map(({ textContent }) => textContent.trim());
  expect(element.querySelector('form') ? options : undefined).toEqual(offered);
});

it.each([
  ['gives back', 'u-1', 'The kegs leak'],
  ['tells nobody else', 'u-2', ''],
])('%s what was written when the session ran out', async (_, nextUser, shown) => {
  const { store } = startStore();
  const open = async () => {
    const fixture = TestBed.createComponent(ContactForm);
    store.dispatch(feedbackTopicsFetched(['Delivery']));
    await fixture.whenStable();
    return { fixture, field: (fixture.nativeElement as HTMLElement).querySelector('textarea') };
  };
  localStorage.setItem(StorageKey.userId, 'u-1');
  const { fixture, field } = await open();
  if (field) field.value = 'The kegs leak';
  field?.dispatchEvent(new Event('input'));
  noteRunOut();
  store.dispatch(authUserLogout());
  fixture.destroy();

  localStorage.setItem(StorageKey.userId, nextUser);
  expect((await open()).field?.value).toBe(shown);
  localStorage.clear();
});
