import { TestBed } from '@angular/core/testing';
import { ConfigurationService } from '#app/core/config/configuration-service';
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
