/*
 * Repeats one skeleton block for each number in a computed list, so the count alone decides how
 * much room is held. The markup is the same for rows and cards: the grid flag only sets a class on
 * the host, and the styles do the rest. The host is hidden from screen readers, since the blocks
 * carry no content.
 */
import { Component, computed, input } from '@angular/core';

/** Keeps the place of a list that is on its way: rows with a picture, or cards. */
@Component({
  selector: 'kav-coming-rows',
  template: `
    @for (place of places(); track place) {
      <div class="placeholder">
        <span class="skeleton skeleton--image"></span>
        <div class="placeholder__text">
          <span class="skeleton skeleton--text"></span>
          <span class="skeleton skeleton--text" style="--size: 40%"></span>
        </div>
        <span class="skeleton skeleton--control"></span>
      </div>
    }
  `,
  styles: `
    :host {
      display: block;
    }
    .placeholder {
      display: flex;
      align-items: center;
      gap: var(--space-3);
      min-block-size: 4.5rem;
      border-block-end: 1px solid var(--color-line);
    }
    .placeholder__text {
      flex: 1;
    }
    :host(.placeholders--grid) {
      display: grid;
      grid-template-columns: repeat(auto-fill, minmax(min(11rem, 100%), 1fr));
      gap: var(--space-4);
    }
    :host(.placeholders--grid) .placeholder {
      display: grid;
      align-content: center;
      min-block-size: 18rem;
      border-block-end: 0;
    }
  `,
  host: { 'aria-hidden': 'true', '[class.placeholders--grid]': 'isGrid()' },
})
export class ComingRows {
  readonly count = input(4);
  readonly isGrid = input(false);

  /**
   * A count of 4 gives 0, 1, 2, 3. The numbers are also the track keys, so a changed count adds or
   * removes blocks at the end.
   */
  protected readonly places = computed(() => Array.from({ length: this.count() }, (_, index) => index));
}
