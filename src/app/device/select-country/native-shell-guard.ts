import { inject } from '@angular/core';
import { CanActivateFn } from '@angular/router';
import { NativeService } from '#app/core/device/native-service';

/** For the start page of the phone app, and what stands in for it. */
export const NativeShellGuard: CanActivateFn = () => {
  const nativeService = inject(NativeService);
  return nativeService.isNativeApplication() || nativeService.isDebug();
};
