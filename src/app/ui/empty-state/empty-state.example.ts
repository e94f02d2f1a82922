/*
 * Sets an empty state with a button between its tags, a failed load that brings its own button,
 * and two placeholder rows side by side; the spec counts the alerts and buttons in it.
 */
import { Component } from '@angular/core';
import { ButtonComponent } from '#app/ui/button/button';
import { ComingRows } from './coming-rows';
import { EmptyState } from './empty-state';
import { FailedLoad } from './failed-load';

@Component({
  selector: 'kav-empty-state-example',
  imports: [ButtonComponent, ComingRows, EmptyState, FailedLoad],
  template: `
    <kav-empty-state
      image="not-found.svg"
      text="Start from your last order, or pick from the catalogue."
      title="Your basket is empty"
    >
      <kav-button caption="New order" modifier="rounded common" />
    </kav-empty-state>
    <kav-failed-load text="Your basket is safe." title="Prices did not arrive" />
    <kav-coming-rows [count]="2" />
  `,
})
export class EmptyStateExample {}
