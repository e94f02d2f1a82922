import { HttpInterceptorFn } from '@angular/common/http';
import { bearerTokenInterceptor } from './bearer-token-interceptor';
import { earlyReplyInterceptor } from './early-reply-interceptor';
import { exportInterceptor } from './export-interceptor';
import { inactivityInterceptor } from './inactivity-interceptor';
import { keptReplyInterceptor } from './kept-reply-interceptor';
import { loaderInterceptor } from './loader-interceptor';
import { noCacheInterceptor } from './no-cache-interceptor';
import { plainWordsInterceptor } from './plain-words-interceptor';
import { refreshTokenInterceptor } from './refresh-token-interceptor';
import { serverClockInterceptor } from './server-clock-interceptor';
import { serverErrorInterceptor } from './server-error-interceptor';
import { sessionEndInterceptor } from './session-end-interceptor';
import { silenceInterceptor } from './silence-interceptor';

/** Outermost first: a request that is sent again after a renewal passes all the others anew. */
export const interceptors: HttpInterceptorFn[] = [
  refreshTokenInterceptor,
  bearerTokenInterceptor,
  sessionEndInterceptor,
  loaderInterceptor,
  inactivityInterceptor,
  noCacheInterceptor,
  plainWordsInterceptor,
  serverErrorInterceptor,
  exportInterceptor,
  silenceInterceptor,
  serverClockInterceptor,
  keptReplyInterceptor,
  earlyReplyInterceptor,
];
