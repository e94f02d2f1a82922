import { signal } from '@angular/core';

/** Whatever writes dates or signs reads this, so that computed values are written anew in the next language. */
export const languageChanges = signal(0);
