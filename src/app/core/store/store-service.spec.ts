/*
 * Checks that a shared signal stays quiet through actions that leave its value alone, and is
 * already up to date when other subscribers of the store are told.
 */
import { effect } from '@angular/core';
import { TestBed } from '@angular/core/testing';
import { selectSettingsData } from '#app/core/settings/selectors';
import { settingsFetched } from '#app/core/settings/actions';
import { settingsWith } from '../../../testing/settings-with';
import { startStore } from '../../../testing/store-test-bed';
import { StoreService } from './store-service';

it('tells those who share a signal only of another value, and before anybody else hears of it', () => {
  const { store } = startStore();
  const settings = TestBed.inject(StoreService).sharedSignal(selectSettingsData);
  const seen: unknown[] = [];
  const heard: boolean[] = [];
  TestBed.runInInjectionContext(() => effect(() => void seen.push(settings())));
  // The service subscribed to the state when it was injected above, so it sets its signal before
  // this select emits. Injecting it after this line would turn that order round.
  store.select(selectSettingsData).subscribe((now) => heard.push(now === settings()));
  const act = (type: string) => (store.dispatch({ type }), TestBed.tick());
  act('ANY');
  act('OTHER');
  expect(seen).toHaveLength(1);
  store.dispatch(settingsFetched(settingsWith()));
  TestBed.tick();
  expect(seen).toHaveLength(2);
  expect(heard).toEqual([true, true]);
});
