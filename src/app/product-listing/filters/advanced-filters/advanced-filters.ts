import { Component } from '@angular/core';

/** All filters of the advanced mode. */
@Component({ selector: 'kav-advanced-filters', template: '' })
export class AdvancedFilters {}
