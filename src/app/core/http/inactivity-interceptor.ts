import { HttpInterceptorFn } from '@angular/common/http';
import { inject } from '@angular/core';
import { automaticPaths } from '#app/api/paths';
import { TimerService } from '#app/core/inactivity/timer-service';

/** A request is a sign of the user. */
export const inactivityInterceptor: HttpInterceptorFn = (request, next) => {
  const timerService = inject(TimerService);
  if (!automaticPaths.some((path) => request.url.endsWith(path))) timerService.reset();
  return next(request);
};
