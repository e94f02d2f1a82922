import { Component } from '@angular/core';
import { ComponentFixture, TestBed } from '@angular/core/testing';
import { provideRouter, Router } from '@angular/router';
import { provideTranslateService } from '@ngx-translate/core';
import { Observable, of, throwError } from 'rxjs';
import { KavApiSecurityService } from '#app/api/security/client';
import type { UserToken } from '#app/api/security/types';
import { AuthenticationService } from '../session/authentication-service';
import { PasswordResetModalComponent } from './password-expired';

@Component({ template: '' })
class Page {}

describe('dialog of the expired password', () => {
  const logoutWithoutRedirection = vi.fn();
  let fixture: ComponentFixture<PasswordResetModalComponent>;

  const press = async (reply: Observable<UserToken>) => {
    logoutWithoutRedirection.mockClear();
    TestBed.configureTestingModule({
      providers: [
        provideRouter([{ path: '**', component: Page }]),
        provideTranslateService(),
        { provide: AuthenticationService, useValue: { logoutWithoutRedirection } },
        { provide: KavApiSecurityService, useValue: { requestPasswordResetToken: () => reply } },
      ],
    });
    fixture = TestBed.createComponent(PasswordResetModalComponent);
    await fixture.whenStable();
    fixture.nativeElement.querySelector('button').click();
    await fixture.whenStable();
  };

  it.each([
    [{ userId: 'u-1', token: 't-1' }, '/account/reset-password?userId=u-1&token=t-1'],
    [{ userId: '', token: '' }, '/account/forgot-password'],
  ])('leads on with %j', async (reply, url) => {
    await press(of(reply));
    await vi.waitFor(() => expect(TestBed.inject(Router).url).toBe(url));
    expect(logoutWithoutRedirection).toHaveBeenCalledOnce();
  });

  it('stays open and says so when the server does not help', async () => {
    await press(throwError(() => new Error('offline')));
    expect(fixture.nativeElement.querySelector('[role=alert]')).not.toBeNull();
    expect(logoutWithoutRedirection).not.toHaveBeenCalled();
  });
});
