import { Component } from '@angular/core';
import { NotBuilt } from '#app/general-pages/index';

/** Creates an account for an outlet that the server knows. */
@Component({
  selector: 'kav-theme-nx-customer-self-registration',
  imports: [NotBuilt],
  template: '<kav-not-built />',
})
export class CustomerRegistration {}
