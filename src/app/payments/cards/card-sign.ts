import { Component, computed, input } from '@angular/core';
import { Icon } from '#app/ui/icon/icon';
import { ImagePipe } from '#app/ui/pipes/asset-paths';

const signs = ['visa', 'mastercard', 'amex', 'jcb', 'discover'];
/** As some banks write them. */
const otherNames: Record<string, string> = { master: 'mastercard', americanexpress: 'amex' };

/** The sign of the company that stands behind a card. The name is written beside it. */
@Component({
  selector: 'kav-card-sign',
  imports: [Icon, ImagePipe],
  template: `
    @if (file(); as file) {
      <img alt="" height="21" width="32" [src]="file | image" />
    } @else {
      <kav-icon name="Pay_With_Card" />
    }
  `,
  styles: `
    :host {
      display: grid;
      flex: none;
      place-items: center;
      inline-size: 2rem;
    }
  `,
})
export class CardSign {
  readonly scheme = input<string>();

  protected readonly file = computed(() => {
    const name = (this.scheme() ?? '').toLowerCase().replace(/[^a-z]/g, '');
    const sign = otherNames[name] ?? name;
    return signs.includes(sign) ? `card-${sign}.svg` : null;
  });
}
