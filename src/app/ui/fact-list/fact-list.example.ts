/*
 * Feeds the list one fact with a single line, one with two, and one whose phone number the list
 * adds as a link.
 */
import { Component } from '@angular/core';
import { FactList } from './fact-list';

@Component({
  selector: 'kav-fact-list-example',
  imports: [FactList],
  template: `<kav-fact-list [facts]="facts" />`,
})
export class FactListExample {
  protected readonly facts = [
    { icon: 'calendar', title: 'Delivery', lines: ['Tuesday, 5 January'] },
    { icon: 'location', title: 'Bar', lines: ['The Golden Cask', '12 Harbour Street'] },
    { icon: 'phone', title: 'Depot', lines: ['North Depot'], phone: '+420555010020' },
  ];
}
