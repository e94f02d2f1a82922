import { Component } from '@angular/core';
import { NotBuilt } from '#app/general-pages/index';

/** Gives an outlet that the sales team has set up its sign-in, by a code to the phone. */
@Component({
  selector: 'kav-theme-nx-simplified-customer-self-registration',
  imports: [NotBuilt],
  template: '<kav-not-built />',
})
export class SimplifiedRegistration {}
