/*
 * Reads a token and a target from the kept link and the address, then signs in through
 * SignInService. That service is handed a callback which takes the new tokens, compares the two
 * users and, if they differ, waits for the person's answer. It ends in the not-found view, at the
 * start page under the old session, or with the new user's data being loaded.
 */
import { HttpErrorResponse } from '@angular/common/http';
import { Component, inject, signal } from '@angular/core';
import { Router } from '@angular/router';
import { TranslatePipe } from '@ngx-translate/core';
import type { TokenResponse } from '#app/api/security/types';
import { coverPage } from '#app/core/loader/cover-page';
import { UserDataLoader } from '#app/core/session/user-data-loader';
import { ButtonComponent } from '#app/ui/button/button';
import { StatusPage } from '#app/ui/status-page/status-page';
import { BrowserSession } from '../session/browser-session';
import { SignInService } from '../session/sign-in-service';
import { DeadLink } from './dead-link';
import { lowerCaseQuery, withLowerCaseNames } from './query';
import { SessionOwners } from './session-owners';
import { TokenLink } from './token-link';

/**
 * What the view needs to ask. Calling `answer` settles the promise on which mayReplaceSession
 * waits.
 */
interface Question {
  present: string;
  next: string;
  answer: (isReplaced: boolean) => void;
}

/**
 * Signs a user in who comes by a link with a token, such as one from a message. Anybody can send such a link, so
 * a running session gives way to another user's only when the person says so.
 */
@Component({
  selector: 'kav-external-authentication',
  imports: [ButtonComponent, DeadLink, StatusPage, TranslatePipe],
  templateUrl: './external-authentication.html',
})
export class ExternalAuthentication {
  private readonly browserSession = inject(BrowserSession);
  private readonly userDataLoader = inject(UserDataLoader);
  private readonly router = inject(Router);
  private readonly sessionOwners = inject(SessionOwners);
  private readonly signInService = inject(SignInService);
  private readonly uncoverPage = coverPage();

  protected readonly isNotFound = signal(false);
  protected readonly question = signal<Question | null>(null);

  constructor() {
    const tokenLink = inject(TokenLink);
    // Read first, then forgotten: forget removes the entry from the tab's storage, so a reload
    // does not find it there again.
    const query = tokenLink.queryOf('/external-authentication') ?? {};
    tokenLink.forget();
    // The later spread wins: with token=a in the address and token=b in the kept link, b is used.
    const { token, urlclicked } = { ...lowerCaseQuery(), ...withLowerCaseNames(query) };
    void this.signIn(token, urlclicked)
      .catch(() => this.isNotFound.set(true))
      .finally(this.uncoverPage);
  }

  private async signIn(token?: string, urlclicked = '/'): Promise<void> {
    // Set inside the callback and read after authenticate has settled, to tell a choice to stay
    // from a sign-in that went through.
    let isStaying = false;
    const mayBegin = async (tokens: TokenResponse) => {
      isStaying = !(await this.mayReplaceSession(tokens));
      return !isStaying;
    };
    const reply =
      token &&
      (await this.signInService.authenticate(null, token, urlclicked, { isExternal: true, mayBegin }));
    if (!reply || reply instanceof HttpErrorResponse) this.isNotFound.set(true);
    else if (isStaying) await this.router.navigateByUrl('/');
    else await this.userDataLoader.loadAfterSignIn();
  }

  private async mayReplaceSession(tokens: TokenResponse): Promise<boolean> {
    const present = await this.sessionOwners.present();
    if (!present) return true;
    const next = await this.sessionOwners.of(tokens);
    // The same name on both sides needs no question, and the present session is not ended here.
    if (present === next) return true;
    // The cover has to go before the question, or nobody could see it to answer and the promise
    // would stay pending.
    this.uncoverPage();
    const isReplaced = await new Promise<boolean>((answer) => this.question.set({ present, next, answer }));
    this.question.set(null);
    if (isReplaced) await this.browserSession.end('signed-out');
    return isReplaced;
  }
}
