/*
 * Checks that a press on the link goes to the phone's launcher inside the app and stays with the
 * browser elsewhere.
 */
import { TestBed } from '@angular/core/testing';
import { provideStore } from '@ngrx/store';
import { NativeShell } from './native-shell';
import { SisterProductLink } from './sister-product-link';

it.each(['android', undefined])('opens a store page by the launcher of the phone: %s', (platform) => {
  const openUrl = vi.fn(async () => undefined);
  TestBed.configureTestingModule({
    providers: [provideStore(), platform ? { provide: NativeShell, useValue: { platform, openUrl } } : []],
  });
  // Only a cancelable event can report defaultPrevented as true, so without this option the phone
  // case would fail.
  const press = new Event('click', { cancelable: true });
  TestBed.inject(SisterProductLink).follow(press, 'https://store.example');
  expect(press.defaultPrevented).toBe(platform !== undefined);
  expect(openUrl.mock.calls).toEqual(platform ? [['https://store.example']] : []);
});
