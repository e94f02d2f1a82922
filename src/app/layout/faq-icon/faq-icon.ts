import { Component, input, ViewEncapsulation } from '@angular/core';
import { RouterLink } from '@angular/router';
import { TranslatePipe } from '@ngx-translate/core';
import { Icon } from '#app/ui/icon/icon';

/** A tab at the edge of the window that leads to questions and contacts. */
@Component({
  selector: 'kav-faq-icon',
  imports: [Icon, RouterLink, TranslatePipe],
  template: `
    <a class="edge-tab" routerLink="/feedback">
      <span class="edge-tab__text" [class.edge-tab__text--top-down]="isTextTopDown()">{{
        'shared.faq-icon.faq' | translate
      }}</span>
      <kav-icon name="icon-faq" />
    </a>
  `,
  styleUrl: '../edge-tab.css',
  encapsulation: ViewEncapsulation.None,
})
export class FaqIcon {
  /** For scripts whose letters stand upright under each other. */
  readonly isTextTopDown = input(false);
}
