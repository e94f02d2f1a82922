/*
 * Tests the frame of a dialog on its own, without store or host: a small page holds two dialogs
 * and opens them by signals. Covered are messages, double clicks, closing, focus, the accessible
 * name and a calendar as content. Since closing takes time, the tests wait for the page to settle
 * or for the signal or element to change before they check the result.
 */
import { Component, signal } from '@angular/core';
import { TestBed } from '@angular/core/testing';
import { calendarLocales } from '#app/core/language/calendar-locale';
import { AlertService } from '#app/core/messages/alert-service';
import { NxCalendarComponent } from '#app/ui/calendar/calendar';
import { ModalComponent } from './modal';

/**
 * Only the delivery dialog listens to `toggleModal`. The question has no listener, so its signal
 * stays true after Escape and what the tests then see comes from the frame alone.
 */
@Component({
  imports: [ModalComponent, NxCalendarComponent],
  template: `
    <kav-modal id="delivery" [showModal]="isDeliveryOpen()" (toggleModal)="isDeliveryOpen.set(false)">
      <kav-nx-calendar
        isPopPilotUser
        pageName="checkout"
        [locale]="locale"
        (onSelect)="isDeliveryOpen.set(false)"
      />
    </kav-modal>
    <kav-modal id="question" [showModal]="isQuestionOpen()">
      @if (isUnanswered()) {
        <h2 class="modal__title">Deliver on Friday?</h2>
        <button type="button" (click)="isUnanswered.set(false)">Yes</button>
      } @else {
        <h2 class="modal__title">Friday it is</h2>
      }
    </kav-modal>
  `,
})
class Page {
  readonly locale = calendarLocales.EN;
  readonly isDeliveryOpen = signal(false);
  readonly isQuestionOpen = signal(false);
  /**
   * Swaps heading and button for another heading, which removes the button that was just pressed.
   */
  readonly isUnanswered = signal(true);
}

describe('ModalComponent', () => {
  function open() {
    const fixture = TestBed.createComponent(Page);
    const page: HTMLElement = fixture.nativeElement;
    return { fixture, page, alertService: TestBed.inject(AlertService), host: fixture.componentInstance };
  }

  it('shows what is said while it is open and on top', async () => {
    const { fixture, page, alertService, host } = open();
    // Pairs each message with the id of the dialog around it, so a message shown in the wrong
    // dialog fails the test as well.
    const messages = async () => {
      await fixture.whenStable();
      return [...page.querySelectorAll('.alert')].map((alert) => [
        alert.closest('kav-modal')?.id,
        alert.textContent?.trim(),
      ]);
    };

    alertService.error('From the page');
    host.isDeliveryOpen.set(true);
    // What was said before the dialog opened does not show up in it.
    expect(await messages()).toEqual([]);
    alertService.error('Day not saved');
    expect(await messages()).toEqual([['delivery', 'Day not saved']]);

    host.isQuestionOpen.set(true);
    // The message of the delivery dialog disappears as soon as another dialog lies on top, and
    // does not move to that one.
    expect(await messages()).toEqual([]);
    alertService.success('Saved');
    expect(await messages()).toEqual([['question', 'Saved']]);
  });

  it('stays open through the second click of the one that opened it, and closes with the next beside it', async () => {
    const { fixture, page, host } = open();
    // Stops the clock at 1000, so that the time since the opening is exact and does not hang on
    // the speed of the test.
    const clock = vi.spyOn(performance, 'now').mockReturnValue(1000);
    host.isDeliveryOpen.set(true);
    await fixture.whenStable();
    const clickBeside = () => page.querySelector<HTMLElement>('.modal')?.click();
    const isClosing = async () => {
      await fixture.whenStable();
      return page.querySelector('.modal--closing') !== null;
    };
    // 390 ms after the opening the click still counts as part of the double click. At 1410, which
    // is 410 ms after it, the same click closes, so the limit lies between the two.
    clock.mockReturnValue(1390);
    clickBeside();
    expect(await isClosing()).toBe(false);
    clock.mockReturnValue(1410);
    clickBeside();
    expect(await isClosing()).toBe(true);
    // Other tests need the running clock again.
    clock.mockRestore();
  });

  it('is gone from the press that closes it, for all but the eye', async () => {
    const { fixture, page, host } = open();
    const escape = async () => {
      window.dispatchEvent(new KeyboardEvent('keydown', { key: 'Escape' }));
      await fixture.whenStable();
    };
    // Counts only the dialogs that screen readers can find. One that is fading out may still be on
    // the page.
    const dialogs = () => page.querySelectorAll('[role=dialog]:not([aria-hidden])').length;
    host.isDeliveryOpen.set(true);
    await fixture.whenStable();
    host.isQuestionOpen.set(true);
    await fixture.whenStable();
    expect(dialogs()).toBe(2);
    await escape();
    expect(dialogs()).toBe(1);
    // The question was opened last, so the first Escape goes to it. Being inert, it takes neither
    // focus nor clicks while it can still be seen.
    expect(page.querySelector<HTMLElement>('#question .modal__dialog')?.inert).toBe(true);
    await escape();
    expect(dialogs()).toBe(0);
  });

  it('gives the focus back to where it was, unless somebody has gone on while it closed', async () => {
    const { fixture, page, host } = open();
    const [opener, next] = ['button', 'input'].map((name) =>
      page.appendChild(document.createElement(name)),
    ) as [HTMLElement, HTMLElement];
    // In the first round nobody touches the focus during the closing, so it returns to the opener.
    // In the second the input takes it meanwhile and must keep it.
    for (const target of [opener, next]) {
      opener.focus();
      host.isDeliveryOpen.set(true);
      await fixture.whenStable();
      // The focus has to be inside the dialog first, or there would be nothing to give back.
      page.querySelector<HTMLElement>('.modal__close')?.focus();
      window.dispatchEvent(new KeyboardEvent('keydown', { key: 'Escape' }));
      if (target === next) next.focus();
      await vi.waitFor(() => expect(host.isDeliveryOpen()).toBe(false));
      await fixture.whenStable();
      expect(document.activeElement).toBe(target);
    }
  });

  it('is named by its heading, also by one that takes the place of another', async () => {
    const { fixture, page, host } = open();
    const name = () => {
      // Looks the id up again on each call, since the second heading is another element than the
      // first.
      const id = page.querySelector('#question [role=dialog]')?.getAttribute('aria-labelledby');
      return document.getElementById(id ?? '')?.textContent;
    };
    // `getElementById` finds only what is in the document.
    document.body.append(page);
    host.isQuestionOpen.set(true);
    await fixture.whenStable();
    expect(name()).toBe('Deliver on Friday?');
    host.isUnanswered.set(false);
    await fixture.whenStable();
    expect(name()).toBe('Friday it is');
  });

  it('takes the focus back from a button that has gone with its press', async () => {
    // Nothing has a size here, and what has none can't have the focus.
    const size = vi.spyOn(HTMLElement.prototype, 'offsetWidth', 'get').mockReturnValue(40);
    const { fixture, page, host } = open();
    host.isQuestionOpen.set(true);
    await fixture.whenStable();
    // Leaves out the close button, which is also a button of the body and is where the focus
    // should end up.
    const answer = page.querySelector<HTMLElement>('#question .modal__body > button:not(.modal__close)');
    answer?.focus();
    answer?.click();
    await fixture.whenStable();
    // Makes sure that the focused button has really gone, without which the next check would prove
    // little.
    expect(answer?.isConnected).toBe(false);
    expect(document.activeElement).toBe(page.querySelector('#question .modal__close'));
    // The getter is replaced on the prototype, so it would hold for every element in later tests.
    size.mockRestore();
  });

  it('leads the keyboard to the heading of the page where nothing had the focus before', async () => {
    const { fixture, page, host } = open();
    // Stands in the document beside the test page, as the heading that takes the focus when there
    // is no earlier element to return to.
    const root = document.body.appendChild(document.createElement('app-root'));
    root.innerHTML = '<h1>Orders</h1>';
    host.isDeliveryOpen.set(true);
    await fixture.whenStable();
    page.querySelector<HTMLElement>('.modal__close')?.focus();
    window.dispatchEvent(new KeyboardEvent('keydown', { key: 'Escape' }));
    await vi.waitFor(() => expect(document.activeElement?.textContent).toBe('Orders'));
    // Removed by hand, because the fixture does not own it.
    root.remove();
  });

  it('shows the calendar of the checkout each time it opens', async () => {
    const { fixture, page, host } = open();
    // Opens the dialog and gives the first day that can be chosen, or null where the calendar
    // shows none.
    const day = async () => {
      host.isDeliveryOpen.set(true);
      await fixture.whenStable();
      return page.querySelector<HTMLElement>('.nx-calendar__container td button:not(:disabled)');
    };
    // Choosing a day sets the signal to false through `onSelect`, so this closing starts from the
    // page and not from the frame.
    (await day())?.click();
    await vi.waitFor(() => expect(page.querySelector('.modal')).toBeNull());
    // Gives timers left from the first showing 200 ms to run before the dialog opens again.
    await new Promise((resolve) => setTimeout(resolve, 200));
    expect(await day()).not.toBeNull();
  });
});
