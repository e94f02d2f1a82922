import { HttpErrorResponse } from '@angular/common/http';
import { inject, Service } from '@angular/core';
import { firstValueFrom } from 'rxjs';
import { UserService } from '#app/auth/index';

/** The server's answer to a request that it has accepted, refused or forgotten; always sent as an error. */
interface RequestAnswer {
  description?: string;
  userId?: string;
  token?: string;
}

/** Asks what the link is worth that a new user of an outlet has got. */
@Service()
export class ChildContactLink {
  private readonly userService = inject(UserService);

  /** Null when the server did not say. */
  async check(requestId: string): Promise<RequestAnswer | null> {
    try {
      await firstValueFrom(this.userService.childAccountActivationEmail(requestId));
      return null;
    } catch (failure) {
      const { error } = failure as HttpErrorResponse;
      return (error as RequestAnswer | null) ?? null;
    }
  }
}
