/*
 * Shows a long list in a box that scrolls by itself, where each part draws only the rows its
 * directive hands out.
 */
import { Component } from '@angular/core';
import { ListPart, LongList, partsOf } from './long-list';

const crates = Array.from({ length: 5000 }, (_, index) => `Crate ${index + 1}`);

@Component({
  selector: 'kav-long-list-example',
  imports: [ListPart, LongList],
  template: `
    <div kavLongList class="rows" tabindex="0">
      @for (part of parts; track part.start) {
        <ul #near="kavListPart" [kavListPart]="part.rows">
          @for (crate of near.drawn(); track crate) {
            <li>{{ crate }}</li>
          }
        </ul>
      }
    </div>
  `,
  styles: `
    .rows {
      max-block-size: 14rem;
      overflow: auto;
    }
    ul {
      margin: 0;
    }
  `,
})
export class LongListExample {
  /**
   * 5000 rows at 25 a part make 200 parts, well above the four up to which a list is drawn whole.
   */
  protected readonly parts = partsOf(crates);
}
