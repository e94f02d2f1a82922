/*
 * Drives a Loader inside a small host page and looks for whatever has the status role. Each look
 * waits until the page is stable, so the loader's effect has run by then. The tests cover and
 * uncover through the same service that the loader reads.
 */
import { Component, signal } from '@angular/core';
import { TestBed } from '@angular/core/testing';
import { LoaderService } from '#app/core/loader/loader-service';
import { Loader } from './loader';

@Component({ imports: [Loader], template: `<kav-loader [isHeld]="isHeld()" />` })
class Page {
  readonly isHeld = signal(false);
}

const start = () => {
  const loader = TestBed.inject(LoaderService);
  const fixture = TestBed.createComponent(Page);
  const findStatus = async (): Promise<Element | null> => {
    await fixture.whenStable();
    return fixture.nativeElement.querySelector('[role=status]');
  };
  return { findStatus, isHeld: fixture.componentInstance.isHeld, loader };
};

it('shows one glass with its text, without a blink between two requests', async () => {
  const { findStatus, loader } = start();
  loader.setLoadingText('of an order');
  const request = loader.cover();
  const glass = await findStatus();
  expect(glass?.textContent?.trim()).toBe('of an order');
  request.unsubscribe();
  // This look lets the effect see the end and start its 50 ms pause; the next cover must then
  // cancel that timer.
  await findStatus();
  const next = loader.cover();
  expect(await findStatus()).toBe(glass);
  next.unsubscribe();
  // The glass outlives the last request by the pause, so its end is polled for.
  await vi.waitFor(async () => expect(await findStatus()).toBeNull());
});

it('leaves no glass over the first page for what ended before it', async () => {
  const { findStatus, isHeld, loader } = start();
  isHeld.set(true);
  const request = loader.cover();
  expect(await findStatus()).toBeNull();
  request.unsubscribe();
  isHeld.set(false);
  expect(await findStatus()).toBeNull();
  loader.cover();
  expect(await findStatus()).not.toBeNull();
});
