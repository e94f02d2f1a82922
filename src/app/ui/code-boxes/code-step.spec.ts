/*
 * Drives the code step through the events a browser would send: pasting, typing and reading a
 * message. A host collects the codes that are sent, so the tests can tell a code that merely fills
 * the boxes from one that goes out.
 */
import { Component, signal } from '@angular/core';
import { TestBed } from '@angular/core/testing';
import { shownAlert } from '../../../testing/shown-alert';
import { AlertService } from '#app/core/messages/alert-service';
import { CodeStep } from './code-step';

@Component({
  imports: [CodeStep],
  template: `
    <kav-code-step
      caption="Next"
      title="Code"
      [inOne]="inOne()"
      [isRefused]="isRefused()"
      (entered)="codes.push($event)"
    />
  `,
})
class Host {
  readonly inOne = signal(false);
  readonly isRefused = signal(false);
  readonly codes: string[] = [];
}

describe('CodeStep', () => {
  // The layout is chosen before the first rendering, because the inputs are collected once: six
  // boxes, or a single field.
  async function show(inOne = false) {
    const fixture = TestBed.createComponent(Host);
    fixture.componentInstance.inOne.set(inOne);
    await fixture.whenStable();
    const element = fixture.nativeElement as HTMLElement;
    const boxes = [...element.querySelectorAll('input')];
    const act = async (event: Event, box = boxes[0]) => {
      box?.dispatchEvent(event);
      await fixture.whenStable();
    };
    const paste = (text: string) => {
      const clipboardData = { getData: () => text };
      // A plain event with clipboardData added is enough, as the component only calls getData. It
      // goes to the last box to show that filling begins at the first one regardless.
      return act(Object.assign(new Event('paste', { bubbles: true }), { clipboardData }), boxes.at(-1));
    };
    const next = element.querySelector('button') as HTMLButtonElement;
    return {
      host: fixture.componentInstance,
      fixture,
      act,
      boxes,
      next,
      paste,
      values: () => boxes.map(({ value }) => value).join(''),
    };
  }

  // Boxes drop spaces, cut what exceeds six digits and refuse a text with a letter as a whole. The
  // single field keeps "12a456" to be mended, but the button stays off.
  it.each([
    [false, ' 12345 ', '12345', false],
    [false, '12345678', '123456', true],
    [false, '123 456', '123456', true],
    [false, '12a456', '', false],
    [true, ' 123456 ', '123456', true],
    [true, '12a456', '12a456', false],
  ])('in one field (%s) takes "%s" as "%s"', async (inOne, text, shown, isReady) => {
    const { host, next, paste, values } = await show(inOne);
    await paste(text);
    expect([values(), !next.disabled]).toEqual([shown, isReady]);
    next.click();
    expect(host.codes).toEqual(isReady ? [shown] : []);
  });

  it('takes the code out of the message where the browser reads it, and leaves the sending to the person', async () => {
    const get = vi.fn().mockResolvedValue({ code: '123456' });
    // The component only asks whether this name exists on window. Both stubs must stand before
    // show(), since reading begins after the first rendering.
    vi.stubGlobal('OTPCredential', class {});
    vi.stubGlobal('navigator', { credentials: { get } });
    const { host, next, values } = await show();
    await vi.waitFor(() => expect(values()).toBe('123456'));
    expect(get).toHaveBeenCalledWith(expect.objectContaining({ otp: { transport: ['sms'] } }));
    // The button is on, yet nothing was sent: a code read this way fills the boxes without
    // announcing itself as autofilled.
    await vi.waitFor(() => expect([next.disabled, host.codes]).toEqual([false, []]));
    vi.unstubAllGlobals();
  });

  it('sends at once what the phone fills in, but no code that only a new one can replace', async () => {
    const { host, fixture, act, boxes } = await show();
    const fill = async () => {
      if (boxes[0]) boxes[0].value = '123456';
      // Six digits in one box count as filled in by the phone. The event must bubble, because the
      // step listens around the boxes to clear an old alert.
      await act(new Event('input', { bubbles: true }));
    };
    await fill();
    expect(host.codes).toEqual(['123456']);

    const alertService = TestBed.inject(AlertService);
    alertService.error('Wrong');
    await fill();
    expect(shownAlert()).toBeNull();
    host.isRefused.set(true);
    await fixture.whenStable();
    alertService.error('Ask for a new one');
    await fill();
    // Two codes went out before the refusal. The third filling neither sends nor clears the alert.
    expect([host.codes.length, shownAlert()?.text]).toEqual([2, 'Ask for a new one']);
  });
});
