import { Type } from '@angular/core';

/** The side effects of every feature area; loaded together after the sign-in. */
export const featureEffects: Type<object>[] = [];
