import { Type } from '@angular/core';
import { TutorialsEffects } from '#app/layout/tutorials/effects';
import { WarehousesEffects } from '#app/layout/warehouses/effects';

/** The side effects of every feature area; loaded together after the sign-in. */
export const featureEffects: Type<object>[] = [TutorialsEffects, WarehousesEffects];
