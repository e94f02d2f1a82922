/*
 * Shows the picker with two bars and holds the choice for it: the picker reports an id, and the
 * bar found for it flows back through the inputs as the current one.
 */
import { Component, signal } from '@angular/core';
import { ContextPicker } from './context-picker';

@Component({
  selector: 'kav-context-picker-example',
  imports: [ContextPicker],
  template: `
    <kav-context-picker
      block="outlets"
      caption="Ordering for"
      icon="location"
      notFound="No bar of this name"
      placeholder="Search for a bar"
      [choices]="bars"
      [currentDetail]="current().detail"
      [currentId]="current().id"
      [currentName]="current().name"
      (choose)="choose($event)"
    />
  `,
})
export class ContextPickerExample {
  protected readonly bars = [
    { id: 'a', name: 'The Golden Cask', detail: '12 Harbour Street' },
    { id: 'b', name: 'Corner Tap', detail: '3 Mill Lane' },
  ];
  protected readonly current = signal(this.bars[0]!);

  protected choose(id: string): void {
    // An id that is not in the list leaves the current bar in place.
    this.current.set(this.bars.find((bar) => bar.id === id) ?? this.current());
  }
}
