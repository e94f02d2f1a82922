/*
 * Covers when the dialog for an expired password is offered and what its answers lead to. The
 * first test drives AuthSession with a real router and modal store. The others go through press,
 * which builds the dialog for a signed-in user or a visitor, clicks its button and leaves the
 * fixture for further steps.
 */
import { Component } from '@angular/core';
import { ComponentFixture, TestBed } from '@angular/core/testing';
import { provideRouter, Router } from '@angular/router';
import { provideStore, Store } from '@ngrx/store';
import { EMPTY, NEVER, Observable, of, throwError } from 'rxjs';
import type { CurrentUser, UserToken } from '#app/api/security/types';
import { authUserLoginSuccess } from '#app/core/auth-state/actions';
import { authReducer } from '#app/core/auth-state/reducer';
import { ModalId } from '#app/ui/modals/modal-id';
import { selectModalEntry } from '#app/ui/modals/store/index';
import { modalsReducer } from '#app/ui/modals/store/reducer';
import { PasswordResetService } from '../password-reset/password-reset-service';
import { AuthSession } from '../session/auth-session';
import { AuthenticationService } from '../session/authentication-service';
import { BrowserSession } from '../session/browser-session';
import { SignInService } from '../session/sign-in-service';
import { read } from '../../../testing/store-test-bed';
import { PasswordExpiredModal } from './password-expired';

@Component({ template: '' })
class Page {}

const token = { userId: 'u-1', token: 't-1' };
/**
 * The reply of a server that grants no token: the strings are there, but empty.
 */
const noToken = { userId: '', token: '' };
const resetPage = '/account/reset-password?userId=u-1&token=t-1&username=ann';

it('offers a new password on a page, and leads to the sign-in where none is shown yet', async () => {
  const runOut = vi.fn();
  TestBed.configureTestingModule({
    providers: [
      provideRouter([{ path: '**', component: Page }]),
      provideStore({ modals: modalsReducer }),
      { provide: AuthenticationService, useValue: { runOut } },
      { provide: SignInService, useValue: {} },
    ],
  });
  const session = TestBed.inject(AuthSession);
  const isOffered = () => read(selectModalEntry(ModalId.passwordResetModal))?.isOpened;
  // No navigation has taken place yet, so there is no page to open the dialog on.
  session.renewPassword();
  expect(runOut).toHaveBeenCalledOnce();
  // Falsy rather than false, because the store may not have an entry for this modal yet.
  expect(isOffered()).toBeFalsy();

  await TestBed.inject(Router).navigateByUrl('/orders');
  session.renewPassword();
  // Still the one call from before: on a page the dialog is opened instead of running the session
  // out.
  expect(runOut).toHaveBeenCalledOnce();
  expect(isOffered()).toBe(true);
});

describe('dialog of the expired password', () => {
  const end = vi.fn();
  const logout = vi.fn();
  const sendResetPassword = vi.fn();
  let fixture: ComponentFixture<PasswordExpiredModal>;

  // EMPTY completes without a value, so by default the request for a token leads nowhere.
  const press = async (isSignedIn: boolean, lastUserName: string, reply: Observable<UserToken> = EMPTY) => {
    // Clears the recorded calls, so that after a second press in one test only the calls of that
    // press count.
    vi.clearAllMocks();
    TestBed.configureTestingModule({
      providers: [
        provideRouter([{ path: '**', component: Page }]),
        provideStore({ auth: authReducer }),
        { provide: AuthenticationService, useValue: { logout } },
        { provide: BrowserSession, useValue: { end } },
        { provide: PasswordResetService, useValue: { requestToken: () => reply, sendResetPassword } },
        { provide: SignInService, useValue: { isAuthenticated: () => isSignedIn, lastUserName } },
      ],
    });
    const user = { id: 'u-1', userName: 'ann' } as CurrentUser;
    // The dialog takes the user name for the reset link from the store, not from SignInService.
    if (isSignedIn) TestBed.inject(Store).dispatch(authUserLoginSuccess({ user, homePageUrl: '/' }));
    fixture = TestBed.createComponent(PasswordExpiredModal);
    await fixture.whenStable();
    // The first button in the dialog is the one that confirms.
    fixture.nativeElement.querySelector('button').click();
    await fixture.whenStable();
  };

  it.each([
    ['with a token', token, resetPage],
    ['without one', noToken, '/account/forgot-password'],
  ])('leads a signed-in user on %s', async (_, reply, url) => {
    await press(true, 'ann', of(reply));
    // The click does not wait for the session to end or for the navigation, so the URL has to be
    // polled.
    await vi.waitFor(() => expect(TestBed.inject(Router).url).toBe(url));
    expect(end).toHaveBeenCalledExactlyOnceWith('run-out');
    expect(sendResetPassword).not.toHaveBeenCalled();
  });

  it('has a code sent to whoever has just tried to sign in, and asks a visitor without a name for it', async () => {
    await press(false, 'ann');
    expect(sendResetPassword).toHaveBeenCalledExactlyOnceWith('ann', 'password-reset');
    // A test module cannot be configured again once it has been used, so the second press needs a
    // new one.
    TestBed.resetTestingModule();
    await press(false, '');
    await vi.waitFor(() => expect(TestBed.inject(Router).url).toBe('/account/forgot-password'));
  });

  it('signs out whoever refuses a new password, where the host demands one', async () => {
    // NEVER leaves the request open, so no reply can close the dialog before the test does.
    await press(true, '', NEVER);
    // Under the default id the dialog merely closes; only the id set below makes a refusal sign
    // the user out.
    fixture.componentInstance.closeRequested();
    expect(logout).not.toHaveBeenCalled();
    fixture.componentRef.setInput('modalId', ModalId.passwordExpired);
    fixture.componentInstance.closeRequested();
    expect(logout).toHaveBeenCalledOnce();
  });

  it('stays open and says so when the server does not help', async () => {
    await press(
      true,
      'ann',
      throwError(() => new Error('offline')),
    );
    expect(fixture.nativeElement.querySelector('[role=alert]')).not.toBeNull();
    // The session ends only after a reply, so a failed request leaves the user signed in and free
    // to try again.
    expect(end).not.toHaveBeenCalled();
  });
});
