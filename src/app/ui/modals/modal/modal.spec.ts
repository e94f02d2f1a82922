import { Component, signal } from '@angular/core';
import { TestBed } from '@angular/core/testing';
import { calendarLocales } from '#app/core/language/calendar-locale';
import { AlertService } from '#app/core/messages/alert-service';
import { NxCalendarComponent } from '#app/ui/calendar/calendar';
import { ModalComponent } from './modal';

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
    <kav-modal id="question" [showModal]="isQuestionOpen()">Sure?</kav-modal>
  `,
})
class Page {
  readonly locale = calendarLocales.EN;
  readonly isDeliveryOpen = signal(false);
  readonly isQuestionOpen = signal(false);
}

describe('ModalComponent', () => {
  function open() {
    const fixture = TestBed.createComponent(Page);
    const page: HTMLElement = fixture.nativeElement;
    return { fixture, page, alertService: TestBed.inject(AlertService), host: fixture.componentInstance };
  }

  it('shows what is said while it is open and on top', async () => {
    const { fixture, page, alertService, host } = open();
    const messages = async () => {
      await fixture.whenStable();
      return [...page.querySelectorAll('.alert')].map((alert) => [
        alert.closest('kav-modal')?.id,
        alert.textContent?.trim(),
      ]);
    };

    alertService.error('From the page');
    host.isDeliveryOpen.set(true);
    expect(await messages()).toEqual([]);
    alertService.error('Day not saved');
    expect(await messages()).toEqual([['delivery', 'Day not saved']]);

    host.isQuestionOpen.set(true);
    expect(await messages()).toEqual([]);
    alertService.success('Saved');
    expect(await messages()).toEqual([['question', 'Saved']]);
  });

  it('stays open through the second click of the one that opened it, and closes with the next beside it', async () => {
    const { fixture, page, host } = open();
    host.isDeliveryOpen.set(true);
    await fixture.whenStable();
    const clickBeside = () => page.querySelector<HTMLElement>('.modal')?.click();
    clickBeside();
    await new Promise((resolve) => setTimeout(resolve, 450));
    expect(host.isDeliveryOpen()).toBe(true);
    clickBeside();
    await vi.waitFor(() => expect(host.isDeliveryOpen()).toBe(false));
  });

  it('gives the focus back to where it was, unless somebody has gone on while it closed', async () => {
    const { fixture, page, host } = open();
    const [opener, next] = ['button', 'input'].map((name) =>
      page.appendChild(document.createElement(name)),
    ) as [HTMLElement, HTMLElement];
    for (const target of [opener, next]) {
      opener.focus();
      host.isDeliveryOpen.set(true);
      await fixture.whenStable();
      page.querySelector<HTMLElement>('.modal__close')?.focus();
      window.dispatchEvent(new KeyboardEvent('keydown', { key: 'Escape' }));
      if (target === next) next.focus();
      await vi.waitFor(() => expect(host.isDeliveryOpen()).toBe(false));
      await fixture.whenStable();
      expect(document.activeElement).toBe(target);
    }
  });

  it('shows the calendar of the checkout each time it opens', async () => {
    const { fixture, page, host } = open();
    const day = async () => {
      host.isDeliveryOpen.set(true);
      await fixture.whenStable();
      return page.querySelector<HTMLElement>('.nx-calendar__container td button:not(:disabled)');
    };
    (await day())?.click();
    await vi.waitFor(() => expect(page.querySelector('.modal')).toBeNull());
    await new Promise((resolve) => setTimeout(resolve, 200));
    expect(await day()).not.toBeNull();
  });
});
