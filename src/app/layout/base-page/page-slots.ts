import { Component, Directive } from '@angular/core';

/** Marks the main part of a page for the base page. */
@Component({ selector: 'kav-content', template: '<ng-content />', styles: ':host { display: block }' })
export class PageContent {}

/** Marks the column beside the main part. It comes to life only where the page shows it. */
@Directive({ selector: 'ng-template[kav-sidebar]' })
export class PageSidebar {}
