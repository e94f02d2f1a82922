import { Component } from '@angular/core';
import { ButtonComponent } from '#app/ui/button/button';
import { DividerComponent } from '#app/ui/divider/divider';
import { ScrollStrip } from './scroll-strip';

/** A row that is too long for its place, under the line that names it. */
@Component({
  selector: 'kav-scroll-strip-example',
  imports: [ButtonComponent, DividerComponent, ScrollStrip],
  template: `
    <kav-divider caption="Delivered on Tuesday" />
    <kav-scroll-strip>
      @for (depot of depots; track depot) {
        <kav-button buttonType="button" modifier="rounded bordered" [caption]="depot" />
      }
    </kav-scroll-strip>
  `,
})
export class ScrollStripExample {
  protected readonly depots = Array.from({ length: 12 }, (_, index) => `Depot ${index + 1}`);
}
