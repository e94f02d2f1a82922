/*
 * Plays presses against a simulated window and checks which clicks get through. Fake timers drive
 * both the clock and the regular looks at the pressed place, so each test is a timeline: press,
 * exchange the content, wait, press again. Clicks that arrive are collected in `heard` by their
 * captions.
 */
import { TestBed } from '@angular/core/testing';
import { startStore } from '../../../testing/store-test-bed';
import { followsPress, ignoreRepeatedPresses } from './repeated-presses';

describe('ignoreRepeatedPresses', () => {
  let heard: string[];
  // It listens while the click bubbles, but the guard stops clicks in the capture phase, so a held
  // one never gets here.
  const hear = (event: Event) => heard.push((event.target as Element).textContent);
  const checkout = '<button>Checkout</button>';
  const placeOrder = '<button>Place order</button>';
  /** What fills the simulated window. */
  const lying = () => document.querySelector('kav-waiting-glass, button');
  // Each call builds new elements, even from the same markup. Sameness then rests on caption and
  // holder.
  const show = (content: string) => (document.body.innerHTML = content);
  const wait = (time: number) => vi.advanceTimersByTime(time);

  beforeEach(() => {
    vi.useFakeTimers();
    // Coordinates have no meaning here: whatever is shown lies at every point. The own property is
    // deleted again after each test.
    document.elementFromPoint = lying;
    startStore();
    TestBed.runInInjectionContext(ignoreRepeatedPresses);
    heard = [];
    document.addEventListener('click', hear);
  });
  afterEach(() => {
    document.removeEventListener('click', hear);
    document.body.innerHTML = '';
    Reflect.deleteProperty(document, 'elementFromPoint');
  });

  function send(type: string, init: MouseEventInit = {}, lateness = 0): void {
    // A detail of 1 marks a click of a pointer; with 0 it would pass as one of the keyboard.
    const event = new MouseEvent(type, { bubbles: true, cancelable: true, detail: 1, ...init });
    // The event's own time may not follow the fake clock, and the guard compares it with
    // `performance.now()`.
    Object.defineProperty(event, 'timeStamp', { value: performance.now() - lateness });
    lying()?.dispatchEvent(event);
  }
  function press(clientX = 0, lateness = 0): void {
    send('pointerdown', { clientX }, lateness);
    send('click', { clientX }, lateness);
  }
  /** Presses what stands there first, and finds something else there shortly after. */
  function pressAndFind(after: string, before = checkout): void {
    // The looks come every 100 ms after the press. What is shown at 1000 is noticed at 1100, so at
    // 1300 it counts as 200 ms old.
    show(before);
    press();
    wait(1000);
    show(after);
    wait(300);
    heard = [];
  }

  it.each<[string, string, string]>([
    ['the next page', checkout, placeOrder],
    ['the next line', '<li><button>−</button></li>', '<li><button>−</button></li>'],
  ])('keeps a press that goes on from %s, and hears the next one', (_, before, after) => {
    pressAndFind(after, before);
    press();
    expect(heard).toEqual([]);
    // Now it is 1800, and 700 ms since 1100 are no longer less than the settling time.
    wait(500);
    press();
    expect(heard).toHaveLength(1);
  });

  it('knows what a press has asked for from what comes by itself', () => {
    show(checkout);
    press();
    wait(100);
    expect(followsPress()).toBe(true);
    wait(200);
    expect(followsPress()).toBe(false);
    // The press that follows is held back, so it does not count as heard.
    pressAndFind(placeOrder);
    press();
    expect(followsPress()).toBe(false);
  });

  it('leaves time to read a dialog', () => {
    pressAndFind(`<div role="dialog">${placeOrder}</div>`);
    // At 2200 the dialog is 1100 ms old, enough for a page but not for the 1300 of a dialog. At
    // 2400 it is just enough.
    wait(900);
    press();
    expect(heard).toEqual([]);
    wait(200);
    press();
    expect(heard).toEqual(['Place order']);
  });

  it.each<[string, string, number]>([
    ['in a row before', placeOrder, 2],
    ['on while it is barred', '<button disabled>Place order</button>', 0],
  ])('waits for a pause of whoever has pressed %s', (_, after, before) => {
    show(checkout);
    for (let presses = 0; presses < before; presses++) press();
    pressAndFind(after);
    for (let presses = 0; presses < 6; presses++) {
      // Each press is compared with the one before, so steps of 10 pixels stay within the reach of
      // 24.
      press(presses * 10);
      wait(500);
      // The usable button has the caption of the barred one and does not count as new. Only the
      // pace, 500 ms where 700 are asked, holds the presses back.
      if (presses === 2) show(placeOrder);
    }
    expect(heard).toEqual([]);
    wait(300);
    press();
    expect(heard).toEqual(['Place order']);
  });

  it('keeps presses that go on after one that a busy page has heard late', () => {
    pressAndFind(placeOrder);
    // Dated 700, it lies before the button was noticed at 1100. The next press, at 1600, is still
    // only 500 ms after that.
    press(0, 600);
    wait(300);
    press();
    expect(heard).toEqual([]);
  });

  it.each<[string, () => void]>([
    ['in another place', () => press(100)],
    ['of a key', () => send('click', { detail: 0 })],
    ['after a key', () => (send('keydown'), press())],
    ['after a swipe', () => (send('pointercancel'), press())],
  ])('lets a press %s reach what has just come', (_, act) => {
    pressAndFind(placeOrder);
    act();
    expect(heard).toEqual(['Place order']);
  });

  it('lets presses go on to the same button, though it is drawn anew and moves', () => {
    pressAndFind('<button>Show more</button>', '<button>Show more</button>');
    press();
    show('<button>Monday</button>');
    wait(100);
    show('<button>Show more</button>');
    // The button has only just come back, but it is what was pressed last, and that outweighs its
    // newness.
    press(20);
    expect(heard).toEqual(['Show more', 'Show more']);
  });

  it('counts from when the waiting glass has gone, however long it stood', () => {
    pressAndFind('<kav-waiting-glass></kav-waiting-glass>');
    // Far longer than the 3000 ms of watching, which start anew with each look that meets the
    // glass.
    wait(9000);
    show(placeOrder);
    wait(300);
    press();
    expect(heard).toEqual([]);
  });

  it('keeps a finger that is still down from what comes under it', () => {
    show(checkout);
    send('pointerdown');
    show(placeOrder);
    // The press itself was in time; the look made at the click finds the other button.
    send('click');
    expect(heard).toEqual([]);
  });
});
