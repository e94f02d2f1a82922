/*
 * Shows three tabs, one with a count. The id of the open one lives in a signal bound both ways, so
 * a choice comes back to it.
 */
import { Component, signal } from '@angular/core';
import { Tabs } from './tabs';

@Component({
  selector: 'kav-tabs-example',
  imports: [Tabs],
  template: `<kav-tabs label="Orders" [tabs]="tabs" [(selected)]="selected" />`,
})
export class TabsExample {
  protected readonly tabs = [
    { id: 'open', title: 'Open', count: 3 },
    { id: 'delivered', title: 'Delivered' },
    { id: 'cancelled', title: 'Cancelled' },
  ];
  protected readonly selected = signal('open');
}
