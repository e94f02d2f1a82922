import { NgComponentOutlet } from '@angular/common';
import { HttpErrorResponse } from '@angular/common/http';
import { Component, inject, resource } from '@angular/core';
import { FormsModule } from '@angular/forms';
import type { TokenRefusal } from '#app/api/security/types';
import { InitDataManagerService } from '#app/core/session/init-data-manager';
import { AlertComponent } from '#app/ui/alert/alert';
import { ButtonComponent } from '#app/ui/button/button';
import { InputComponent } from '#app/ui/input/input';
import { CodeSignIn } from '../codes/code-sign-in';
import { SignInService } from '../session/sign-in-service';
import { SignInMessages } from './sign-in-messages';

@Component({
  selector: 'app-login',
  imports: [AlertComponent, ButtonComponent, FormsModule, InputComponent, NgComponentOutlet],
  providers: [CodeSignIn],
  template: `
    @if (codeSignIn.step() !== 'password') {
      <ng-container *ngComponentOutlet="codeSteps.value() ?? null" />
    } @else {
      <form class="login" novalidate (ngSubmit)="onSubmit()">
        <kav-alert />
        <kav-input name="userName" placeholder="Username" [(ngModel)]="userName" />
        <kav-input name="password" type="password" placeholder="Password" [(ngModel)]="password" />
        <kav-button buttonType="submit" modifier="rounded responsive common" caption="Login" />
        <kav-button buttonType="button" caption="Login with Mobile" (kavClick)="codeSignIn.loginWithOtp()" />
      </form>
    }
  `,
})
export class Login {
  private readonly authenticationService = inject(SignInService);
  private readonly initDataManagerService = inject(InitDataManagerService);
  private readonly messages = inject(SignInMessages);

  protected readonly codeSignIn = inject(CodeSignIn);
  protected readonly codeSteps = resource({
    params: () => (this.codeSignIn.step() === 'password' ? undefined : true),
    loader: () => import('../codes/code-steps').then((m) => m.CodeSteps),
  });
  protected userName = '';
  protected password = '';

  protected async onSubmit(): Promise<void> {
    const credentials = { userName: this.userName.trim(), password: this.password };
    if (this.codeSignIn.isTwoFactorOn()) {
      return this.codeSignIn.sendForTwoFactorAuthentication(credentials, false);
    }
    const reply = await this.authenticationService.authenticate(
      credentials.userName,
      credentials.password,
      '/',
    );
    if (!(reply instanceof HttpErrorResponse)) return this.initDataManagerService.initWorker(true);
    const refusal = reply.error as Partial<TokenRefusal> | null;
    this.messages.handleErrorResponse(refusal?.error, refusal ?? {});
  }
}
