import { Component, computed, DOCUMENT, inject, input } from '@angular/core';
import { iconSprite } from './icon-sprite';

/** Icons that turn round where the text runs from right to left. */
const pointsAlongText = /^(arrow-(left|right)|back$|forward$|logout$|truck$|on-the-way-icon$)/;

/**
 * A line icon in the colour of the text around it. Names are those of the files in assets/static/svg.
 * Decoration only: the control around it carries the words.
 */
@Component({
  selector: 'kav-icon',
  template: `<svg aria-hidden="true" [attr.class]="classes()">
    <use [attr.href]="address()" />
  </svg>`,
  styles: `
    :host {
      display: contents;
    }
  `,
})
export class Icon {
  readonly name = input.required<string>();
  /** Kit classes such as "icon--s". */
  readonly modifier = input('');

  private readonly document = inject(DOCUMENT);

  /** An icon that is in the page shows at once, and without a network. */
  protected readonly address = computed(() => {
    const id = `icon-${this.name()}`;
    return this.document.getElementById(id) ? `#${id}` : `${iconSprite}#${id}`;
  });
  protected readonly classes = computed(
    () => `icon ${pointsAlongText.test(this.name()) ? 'icon--flow ' : ''}${this.modifier()}`,
  );
}
