import { HttpErrorResponse } from '@angular/common/http';

/** What the browser or a proxy says in the server's place leaves open what the server does. */
export const isAnswer = (error: unknown): boolean =>
  error instanceof HttpErrorResponse && error.status >= 400 && error.status < 502;
