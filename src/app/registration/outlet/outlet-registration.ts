import { Component } from '@angular/core';
import { NotBuilt } from '#app/core/pages/not-built/not-built';

/** Registers a new outlet, for its owner or by whoever looks after it. */
@Component({ selector: 'app-self-registration', imports: [NotBuilt], template: '<kav-not-built />' })
export class OutletRegistration {}
