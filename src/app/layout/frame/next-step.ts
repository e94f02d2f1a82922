import { InjectionToken, Type } from '@angular/core';

/** What stands at the foot of phones. It knows areas that know the frame, so the route table brings it. */
export const NEXT_STEP = new InjectionToken<() => Promise<Type<unknown>>>('next step');
