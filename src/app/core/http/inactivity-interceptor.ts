import { HttpInterceptorFn } from '@angular/common/http';
import { inject } from '@angular/core';
import { automaticPath } from '#app/api/paths';
import { TimerService } from '#app/core/inactivity/timer-service';

/** A request is a sign of the user. */
export const inactivityInterceptor: HttpInterceptorFn = (request, next) => {
  const timerService = inject(TimerService);
  if (!request.url.endsWith(automaticPath)) timerService.reset();
  return next(request);
};
