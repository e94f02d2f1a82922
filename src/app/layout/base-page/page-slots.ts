import { Component } from '@angular/core';

/** Marks the main part of a page for the base page. */
@Component({ selector: 'kav-content', template: '<ng-content />', styles: ':host { display: block }' })
export class PageContent {}

/** Marks the column beside the main part. */
@Component({ selector: 'kav-sidebar', template: '<ng-content />', styles: ':host { display: block }' })
export class PageSidebar {}
