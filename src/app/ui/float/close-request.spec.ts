/*
 * Checks how layers over the page answer the device's way back and Escape. A fake CloseWatcher
 * records each instance, so a test can fire onclose by hand and look at the abort signal. The page
 * component only counts requests and never closes itself, which is how a dialog behaves that asks
 * first. Each test opens it through its signal and waits, because the effect registers the layer
 * only then.
 */
import { Component, signal } from '@angular/core';
import { TestBed } from '@angular/core/testing';
import { closeOnRequest } from './close-request';

/**
 * Never emptied between tests, so they look from the end only.
 */
const watchers: { onclose?: () => void; signal: AbortSignal }[] = [];

class CloseWatcher {
  onclose?: () => void;
  readonly signal: AbortSignal;

  constructor({ signal }: { signal: AbortSignal }) {
    this.signal = signal;
    watchers.push(this);
  }
}

@Component({ template: '' })
class Page {
  readonly isOpen = signal(false);
  readonly requests = vi.fn();

  constructor() {
    closeOnRequest(this.isOpen, this.requests);
  }
}

describe('closeOnRequest', () => {
  beforeEach(() => vi.stubGlobal('CloseWatcher', CloseWatcher));
  afterEach(() => vi.unstubAllGlobals());

  it("hears the device's way back again while a question keeps the dialog open", async () => {
    const fixture = TestBed.createComponent(Page);
    const page = fixture.componentInstance;
    page.isOpen.set(true);
    await fixture.whenStable();
    watchers.at(-1)?.onclose?.();
    // A different watcher from the line above: each one, once fired, is followed by a new one with
    // the same signal.
    watchers.at(-1)?.onclose?.();
    expect(page.requests).toHaveBeenCalledTimes(2);
    page.isOpen.set(false);
    await fixture.whenStable();
    // Closing runs the cleanup of the effect, which aborts the signal.
    expect(watchers.at(-1)?.signal.aborted).toBe(true);
  });

  it("closes only what lies on top when the device's way back reaches all of it", async () => {
    const [below, above] = [TestBed.createComponent(Page), TestBed.createComponent(Page)];
    for (const fixture of [below, above]) {
      fixture.componentInstance.isOpen.set(true);
      await fixture.whenStable();
    }
    // The slice is a copy, so the watcher that the upper page adds while answering is not fired.
    // The upper page goes first and stays open, so the lower one finds itself covered and stays
    // silent.
    for (const { onclose } of watchers.slice(-2).reverse()) onclose?.();
    const asked = [below, above].map(({ componentInstance }) => componentInstance.requests.mock.calls.length);
    expect(asked).toEqual([0, 1]);
  });

  it('answers Escape once, and not when a list inside has taken it', async () => {
    const fixture = TestBed.createComponent(Page);
    const page = fixture.componentInstance;
    page.isOpen.set(true);
    await fixture.whenStable();
    const list = document.body.appendChild(document.createElement('ul'));
    const press = () => {
      // Unless it is cancelable, defaultPrevented would stay false whatever the listeners do.
      const event = new KeyboardEvent('keydown', { key: 'Escape', bubbles: true, cancelable: true });
      list.dispatchEvent(event);
      return event.defaultPrevented;
    };
    expect(press()).toBe(true);
    expect(page.requests).toHaveBeenCalledTimes(1);
    list.addEventListener('keydown', (event) => event.stopPropagation());
    // The capturing listener on the window runs before the list and still prevents the default,
    // while the bubbling one that would close is no longer reached.
    expect(press()).toBe(true);
    expect(page.requests).toHaveBeenCalledTimes(1);
    list.remove();
  });
});
