import { Component } from '@angular/core';
import { RouterOutlet } from '@angular/router';

/** Frame of the pages for signed-out users. */
@Component({
  selector: 'auth-wrapper',
  imports: [RouterOutlet],
  template: `<main class="auth-wrapper__page"><router-outlet /></main>`,
})
export class AuthWrapper {}
