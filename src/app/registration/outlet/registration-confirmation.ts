import { Component } from '@angular/core';
import { NotBuilt } from '#app/general-pages/index';

/** Confirms an outlet that was registered with few words. */
@Component({ selector: 'kav-self-registration-confirm', imports: [NotBuilt], template: '<kav-not-built />' })
export class RegistrationConfirmation {}
