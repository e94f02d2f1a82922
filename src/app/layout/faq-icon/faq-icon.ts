import { Component, input, ViewEncapsulation } from '@angular/core';
import { RouterLink } from '@angular/router';
import { TranslatePipe } from '@ngx-translate/core';
import { Icon } from '#app/ui/icon/icon';

/** A tab at the edge of the window that leads to questions and contacts. */
@Component({
  selector: 'kav-faq-icon',
  imports: [Icon, RouterLink, TranslatePipe],
  template: `
    <a class="faq-icon" routerLink="/feedback">
      <span class="faq-icon__text" [class.faq-icon__text--top-down]="isTextTopDown()">{{
        'shared.faq-icon.faq' | translate
      }}</span>
      <kav-icon name="icon-faq" />
    </a>
  `,
  styleUrl: './faq-icon.css',
  encapsulation: ViewEncapsulation.None,
})
export class FaqIcon {
  /** For scripts whose letters stand upright under each other. */
  readonly isTextTopDown = input(false);
}
