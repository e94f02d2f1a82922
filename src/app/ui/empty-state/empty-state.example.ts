import { Component } from '@angular/core';
import { ButtonComponent } from '#app/ui/button/button';
import { EmptyState } from './empty-state';

@Component({
  selector: 'kav-empty-state-example',
  imports: [ButtonComponent, EmptyState],
  template: `
    <kav-empty-state
      image="not-found.svg"
      text="Start from your last order, or pick from the catalogue."
      title="Your basket is empty"
    >
      <kav-button caption="New order" modifier="rounded common" />
    </kav-empty-state>
    <kav-empty-state text="Your basket is safe." title="Prices did not arrive" [hasFailed]="true">
      <kav-button caption="Try again" modifier="rounded common" />
    </kav-empty-state>
  `,
})
export class EmptyStateExample {}
