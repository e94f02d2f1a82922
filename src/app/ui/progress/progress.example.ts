/*
 * Shows one bar on its way and one beyond its target: 2100 of 3400 is cut to 61 per cent, and 252
 * of 240 stops at 100 and looks done.
 */
import { Component } from '@angular/core';
import { Progress } from './progress';

@Component({
  selector: 'kav-progress-example',
  imports: [Progress],
  template: `
    <kav-progress from="Silver" label="Way to Gold" to="Gold" [target]="3400" [value]="2100">
      <b>1,300 points</b>
      to Gold
    </kav-progress>
    <kav-progress from="0" label="Cases" to="240 cases" [target]="240" [value]="252">
      <b>Target reached</b>
    </kav-progress>
  `,
})
export class ProgressExample {}
