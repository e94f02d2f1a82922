/*
 * Draws one tile where the name is always rendered and the picture, if there is an address for it,
 * lies on top. The picture inherits the background of the tile, so it hides the name even where it
 * is transparent.
 */
import { Component, input } from '@angular/core';
import { TranslatePipe } from '@ngx-translate/core';

/** The picture of a brand; its name where there is none. */
@Component({
  selector: 'kav-brand-logo',
  imports: [TranslatePipe],
  template: `
    <span>{{ brand().name | translate }}</span>
    @if (brand().imageUrl; as address) {
      <img alt="" loading="lazy" [src]="address" />
    }
  `,
  styles: `
    :host {
      position: relative;
      display: grid;
      grid-template-columns: minmax(0, 1fr);
      place-items: center;
      min-block-size: 6rem;
      padding: var(--space-2);
      border: 1px solid var(--color-line);
      border-radius: var(--radius-l);
      background: var(--color-ground);
      font-weight: var(--weight-strong);
      text-align: center;
      overflow: hidden;
      overflow-wrap: anywhere;
    }
    img {
      position: absolute;
      inset: 0;
      inline-size: 100%;
      block-size: 100%;
      padding: var(--space-2);
      object-fit: contain;
      background: inherit;
    }
  `,
})
export class BrandLogo {
  /**
   * The name goes through translate because the tile for all brands carries a translation key
   * there. An empty imageUrl counts as none.
   */
  readonly brand = input.required<{ name: string; imageUrl?: string }>();
}
