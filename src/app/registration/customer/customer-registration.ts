import { Component } from '@angular/core';
import { NotBuilt } from '#app/core/pages/not-built/not-built';

/** Creates an account for an outlet that the server knows. */
@Component({
  selector: 'kav-theme-nx-customer-self-registration',
  imports: [NotBuilt],
  template: '<kav-not-built />',
})
export class CustomerRegistration {}
