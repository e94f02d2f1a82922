import { provideHttpClient } from '@angular/common/http';
import { HttpTestingController, provideHttpClientTesting } from '@angular/common/http/testing';
import { EnvironmentProviders, Provider } from '@angular/core';
import { TestBed } from '@angular/core/testing';
import { ActionReducerMap, provideStore, Store } from '@ngrx/store';

/** A store of these slices, and a server whose answers the test gives. */
export function startStore<State>(
  slices: ActionReducerMap<State>,
  ...providers: (Provider | EnvironmentProviders)[]
): { store: Store; http: HttpTestingController } {
  TestBed.configureTestingModule({
    providers: [provideHttpClient(), provideHttpClientTesting(), provideStore(slices), ...providers],
  });
  return { store: TestBed.inject(Store), http: TestBed.inject(HttpTestingController) };
}

/** What the store of the test holds now. */
export const read = <T>(selector: (state: object) => T): T => TestBed.inject(Store).selectSignal(selector)();
