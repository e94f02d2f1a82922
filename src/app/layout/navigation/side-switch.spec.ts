/*
 * Runs SideSwitch against a fake HTTP backend and checks which side is stored, which requests go
 * out and which page is loaded. The router is spied on so that a variable decides whether the
 * current page may be left, and the injected document has little more than the `assign` that
 * records page loads. Each test stores a side first, because `start()` without an argument leads
 * to the opposite one.
 */
import { provideHttpClient } from '@angular/common/http';
import { HttpTestingController, provideHttpClientTesting } from '@angular/common/http/testing';
import { DOCUMENT } from '@angular/core';
import { TestBed } from '@angular/core/testing';
import { Router } from '@angular/router';
import { provideMockActions } from '@ngrx/effects/testing';
import { provideMockStore } from '@ngrx/store/testing';
import { EMPTY } from 'rxjs';
import { initialAuthState } from '#app/core/auth-state/state';
import { AlertService } from '#app/core/messages/alert-service';
import { initialSettingsState } from '#app/core/settings/state';
import { SideSwitch } from './side-switch';

const sidePath = '/storefrontapi/kav/distributor/user-types/current';

describe('SideSwitch', () => {
  let http: HttpTestingController;
  // Read at the moment of navigation, so a test can change it between two calls of `start()`.
  let mayLeave: boolean;
  const assign = vi.fn();
  const side = () => localStorage.getItem('subdistributor_mode');

  beforeEach(() => {
    mayLeave = true;
    assign.mockClear();
    TestBed.configureTestingModule({
      providers: [
        provideHttpClient(),
        provideHttpClientTesting(),
        provideMockActions(EMPTY),
        provideMockStore({ initialState: { auth: initialAuthState, settings: initialSettingsState } }),
        { provide: DOCUMENT, useValue: { cookie: '', location: { assign }, querySelector: () => null } },
      ],
    });
    http = TestBed.inject(HttpTestingController);
    vi.spyOn(TestBed.inject(Router), 'navigateByUrl').mockImplementation(async () => mayLeave);
  });

  it('stays on its side until the server agrees', async () => {
    localStorage.setItem('subdistributor_mode', 'Customer');
    localStorage.setItem('fulfillment_center', '{}');
    const error = vi.spyOn(TestBed.inject(AlertService), 'say');
    const failing = TestBed.inject(SideSwitch).start();
    http.expectOne(`${sidePath}/Distributor`).flush(null, { status: 503, statusText: 'Busy' });
    await failing;
    // The 503 ends the change before anything is stored, and `start()` resolves instead of
    // rejecting.
    expect([side(), error.mock.calls.length]).toEqual(['Customer', 1]);

    const switching = TestBed.inject(SideSwitch).start();
    http.expectOne(`${sidePath}/Distributor`).flush({});
    await switching;
    expect([side(), localStorage.getItem('fulfillment_center')]).toEqual(['Distributor', null]);
    await vi.waitFor(() => expect(assign).toHaveBeenCalledExactlyOnceWith('/distributor'));
  });

  it('stays on its side with a page that must not be left', async () => {
    localStorage.setItem('subdistributor_mode', 'Distributor');
    mayLeave = false;
    await TestBed.inject(SideSwitch).start();
    // The refused navigation to `/distributor` comes first, so the server is never asked.
    http.expectNone(`${sidePath}/Customer`);

    mayLeave = true;
    const switching = TestBed.inject(SideSwitch).start();
    // The request goes out only after the awaited navigation, so it is polled for; towards the
    // distributor side there is no such wait.
    await vi.waitFor(() => http.expectOne(`${sidePath}/Customer`).flush({}));
    await switching;
    expect(side()).toBe('Customer');
  });
});
