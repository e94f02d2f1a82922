import { Component } from '@angular/core';
import { NotBuilt } from '#app/core/pages/not-built/not-built';

/** Gives an outlet that the sales team has set up its sign-in, by a code to the phone. */
@Component({
  selector: 'kav-theme-nx-simplified-customer-self-registration',
  imports: [NotBuilt],
  template: '<kav-not-built />',
})
export class SimplifiedRegistration {}
