import { HttpInterceptorFn } from '@angular/common/http';
import { inject } from '@angular/core';
import { TimerService } from '#app/core/inactivity/timer-service';

/** Each request keeps the session open, whoever asks. */
export const inactivityInterceptor: HttpInterceptorFn = (request, next) => {
  inject(TimerService).reset();
  return next(request);
};
