import { Component } from '@angular/core';
import { Badge } from './badge';

@Component({
  selector: 'kav-badge-example',
  imports: [Badge],
  template: `
    <kav-badge [count]="6" />
    <kav-badge look="quiet" [count]="12" />
    <kav-badge look="wrong" [count]="1" />
  `,
})
export class BadgeExample {}
