import { Component } from '@angular/core';
import { NotBuilt } from '#app/general-pages/index';

/** Registers a new outlet, for its owner or by whoever looks after it. */
@Component({ selector: 'app-self-registration', imports: [NotBuilt], template: '<kav-not-built />' })
export class OutletRegistration {}
