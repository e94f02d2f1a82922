import { Routes } from '@angular/router';
import { AnonymousOnlyGuard } from '#app/core/guards/session-guards';
import { firstTextsReady } from '#app/core/language/area-texts';
import { Login } from './sign-in/login';

export const signInRoutes: Routes = [
  {
    path: '',
    canActivate: [AnonymousOnlyGuard, firstTextsReady],
    component: Login,
    // It also takes the place of what the page's scripts were told about the last user.
    data: { analytics: { pageType: 'login', primaryCategory: 'login' } },
  },
];
