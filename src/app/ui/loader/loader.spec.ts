import { Component, signal } from '@angular/core';
import { TestBed } from '@angular/core/testing';
import { Loader } from './loader';
import { LoaderService, PageLoader } from '#app/core/loader/loader-service';

@Component({ imports: [Loader], template: `<kav-loader [isHeld]="isHeld()" />` })
class Overlays {
  readonly isHeld = signal(false);
}

it('shows one glass at a time, with its text, and without a blink between two requests', async () => {
  const [requests, screens] = [TestBed.inject(LoaderService), TestBed.inject(PageLoader)];
  const fixture = TestBed.createComponent(Overlays);
  const shown = async () => {
    await fixture.whenStable();
    const glasses: Element[] = [...fixture.nativeElement.querySelectorAll('[role=status]')];
    return glasses.map((glass) => glass.textContent?.trim());
  };

  screens.setLoadingText('of a screen');
  screens.show();
  expect(await shown()).toEqual(['of a screen']);
  requests.setLoadingText('of a request');
  requests.show();
  requests.show();
  expect(await shown()).toEqual(['of a request']);

  const glass = fixture.nativeElement.querySelector('[role=status]');
  requests.hide();
  await fixture.whenStable();
  requests.show();
  await fixture.whenStable();
  expect(fixture.nativeElement.querySelector('[role=status]')).toBe(glass);

  requests.hide();
  await vi.waitFor(async () => expect(await shown()).toEqual(['of a screen']));
  screens.hide();
  expect(await shown()).toEqual([]);
  requests.lateRequests.set(1);
  expect(await shown()).toEqual(['core.loader.late']);
});

it('leaves no glass over the first page for what ended before it', async () => {
  const fixture = TestBed.createComponent(Overlays);
  const { isHeld } = fixture.componentInstance;
  isHeld.set(true);
  await fixture.whenStable();
  const requests = TestBed.inject(LoaderService);
  const isCovered = async () => {
    await fixture.whenStable();
    return Boolean(fixture.nativeElement.querySelector('[role=status]'));
  };
  requests.show();
  expect(await isCovered()).toBe(false);
  requests.hide();
  isHeld.set(false);
  expect(await isCovered()).toBe(false);
  requests.show();
  expect(await isCovered()).toBe(true);
});
