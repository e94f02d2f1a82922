import { InjectionToken, Type } from '@angular/core';

/** What stands at the foot of phones. It knows areas that know the frame, so the route table brings it. */
export const ORDER_BAR = new InjectionToken<() => Promise<Type<unknown>>>('order bar');
