/*
 * Checks two things that depend on the country or language: the order in which names are asked,
 * and which tax numbers the confirmation page takes. The first calls the field selection directly;
 * the second renders the page with a replaced configuration and reads whether its button is
 * enabled.
 */
import { TestBed } from '@angular/core/testing';
import {
  type ConfigurationName,
  OPCO_CONFIGURATION,
  opcoConfiguration,
} from '#app/core/config/opco-configuration';
import { startStore } from '../../testing/store-test-bed';
import { chosenFields } from './chosen-fields';
import { outletFields } from './outlet-fields';
import { RegistrationConfirmation } from './outlet/registration-confirmation';

it.each([
  ['en', ['OutletName', 'FirstName', 'LastName']],
  ['hu', ['OutletName', 'LastName', 'FirstName']],
])('asks in %s for names in their order', (language, expected) => {
  // The order depends on the language of the document, so it must be set before the fields are
  // chosen, and is removed afterwards so that it does not reach other tests.
  document.documentElement.lang = language;
  // The names are given in another order than either result, which shows that the order of the
  // request does not count.
  const fields = chosenFields(outletFields.groupAccountFields, ['FirstName', 'LastName', 'OutletName']);
  document.documentElement.removeAttribute('lang');
  expect(fields.map(({ name }) => name)).toEqual(expected);
});

it.each<[ConfigurationName, string, boolean]>([
  ['IT', '12345678901', true],
  ['IT', '1234567890', false],
  ['IT', ' 123 456 78901', true],
  ['EG', '123456789', true],
  ['EG', '12345678a', false],
  ['GR', '123456789', true],
  ['RE', '12345678901234', true],
  ['VN', '0101234567-001', true],
  ['MY', 'C 2584563202', true],
])('confirms an outlet of %s by the tax number %s: %s', async (country, number, isTaken) => {
  const configuration = { ...opcoConfiguration, currentConfigurationName: country };
  // The configuration has to be provided before the component is created, as injection happens
  // then.
  startStore({ provide: OPCO_CONFIGURATION, useValue: configuration });
  const fixture = TestBed.createComponent(RegistrationConfirmation);
  await fixture.whenStable();
  const page: HTMLElement = fixture.nativeElement;
  // The outlet's number is filled in as well, so that the tax number alone decides about the
  // button.
  const fields = { tin: number, outletExternalId: '7' };
  for (const [name, value] of Object.entries(fields)) {
    const input = page.querySelector<HTMLInputElement>(`input[name=${name}]`)!;
    input.value = value;
    input.dispatchEvent(new Event('input'));
  }
  await fixture.whenStable();
  // A missing button would give undefined, which equals neither true nor false and so fails the
  // test.
  expect(page.querySelector<HTMLButtonElement>('kav-button button')?.disabled).toBe(!isTaken);
});
