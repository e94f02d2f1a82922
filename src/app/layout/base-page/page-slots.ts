import { Component } from '@angular/core';

/** Marks the main part of a page for the base page. */
@Component({ selector: 'kav-content', template: '<ng-content />', styles: ':host { display: block }' })
export class PageContent {}

/**
 * Marks the column beside the main part. Its content lives even where the column does not show: a column for wide
 * screens alone stands in a condition.
 */
@Component({ selector: 'kav-sidebar', template: '<ng-content />', styles: ':host { display: block }' })
export class PageSidebar {}
