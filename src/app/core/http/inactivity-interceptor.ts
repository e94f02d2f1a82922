import { HttpInterceptorFn } from '@angular/common/http';
import { inject } from '@angular/core';
import { TimerService } from '#app/core/inactivity/timer-service';

/** Fetched by the clock, also while nobody is there. */
const automaticRequest = '/storefrontapi/kav/notifications/latest';

/** A request is a sign of the user. */
export const inactivityInterceptor: HttpInterceptorFn = (request, next) => {
  const timerService = inject(TimerService);
  if (!request.url.endsWith(automaticRequest)) timerService.reset();
  return next(request);
};
