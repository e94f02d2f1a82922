import type { Type } from '@angular/core';
import { TestBed } from '@angular/core/testing';
import { By } from '@angular/platform-browser';
import { StorageKey } from '#app/core/config/storage-key';
import { startStore } from '../../../testing/store-test-bed';
import { ReasonChoice } from './reason-choice';
import { ReasonPick } from './reason-pick';

async function show<Question extends ReasonChoice | ReasonPick>(
  question: Type<Question>,
  inputs: Record<string, unknown>,
  orderId = 'o1',
) {
  const fixture = TestBed.createComponent(question);
  for (const [name, value] of Object.entries({ texts: 'ask.', orderId, ...inputs })) {
    fixture.componentRef.setInput(name, value);
  }
  await fixture.whenStable();
  const find = (selector: string) => fixture.debugElement.queryAll(By.css(selector));
  const type = async (words: string) => {
    const [field] = find('textarea');
    field?.triggerEventHandler('input', Object.assign(field.nativeElement, { value: words }));
    await fixture.whenStable();
  };
  return { find, fixture, type };
}

beforeEach(() => {
  localStorage.setItem(StorageKey.userId, 'u-1');
  startStore();
});
afterEach(() => {
  localStorage.clear();
  sessionStorage.clear();
});

it('keeps the words of whoever picks another reason, comes back to his own, or opens the order again', async () => {
  const inputs = { reasons: ['Late', 'Other'], other: 'Other' };
  const { find, fixture, type } = await show(ReasonPick, inputs);
  const pick = async (reason: string) => {
    find('kav-select')[0]?.triggerEventHandler('optSelect', reason);
    await fixture.whenStable();
    return fixture.componentInstance.given();
  };
  expect(await pick('Other')).toBe('');
  await type('too much ');
  expect([await pick('Late'), await pick('Other')]).toEqual(['Late', 'too much']);
  const given = async (orderId: string) =>
    (await show(ReasonPick, inputs, orderId)).fixture.componentInstance.given();
  expect([await given('o1'), await given('o2')]).toEqual(['too much', '']);
  const last = await show(ReasonPick, inputs);
  void last.type('too much beer');
  last.fixture.destroy();
  expect(await given('o1')).toBe('too much beer');
  // Nothing is kept of a question that was only looked at.
  expect(sessionStorage.getItem(StorageKey.chosenReasons)).not.toContain('o2');
});

it('counts neither words without their tick, nor what was ticked in another language', async () => {
  const ask = async (...reasons: string[]) => {
    const { find, fixture, type } = await show(ReasonChoice, { reasons, confirm: 'yes' });
    const answer = vi.fn();
    fixture.componentInstance.given.subscribe(answer);
    const tick = async (place: number) => {
      find('kav-checkbox')[place]?.triggerEventHandler(
        'statusChanged',
        !find('input')[place]?.nativeElement.checked,
      );
      await fixture.whenStable();
    };
    const send = () => {
      find('kav-button').at(-1)?.triggerEventHandler('kavClick');
      return answer.mock.lastCall?.[0] as unknown;
    };
    return { send, tick, type };
  };
  const english = await ask('Broken', 'Late');
  await english.tick(1);
  await english.tick(2);
  await english.type('one crate fell');
  await english.tick(2);
  expect(english.send()).toEqual({ listed: ['Late'], other: '' });
  const czech = await ask('Rozbité', 'Pozdě');
  await czech.tick(2);
  expect(czech.send()).toEqual({ listed: [], other: 'one crate fell' });
});
