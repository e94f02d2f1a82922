import { Component } from '@angular/core';
import { AccordionComponent } from './accordion';

@Component({
  selector: 'kav-accordion-example',
  imports: [AccordionComponent],
  template: `<kav-accordion less="Fold" more="Unfold" [items]="questions" />`,
})
export class AccordionExample {
  protected readonly questions = [
    { title: 'When does my order arrive?', description: 'On the day that you choose.', isOpened: true },
    { title: 'How do I return empties?', description: 'The driver takes them along.' },
  ];
}
