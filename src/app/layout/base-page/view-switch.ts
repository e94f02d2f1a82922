/*
 * Offers a radio group for the two catalogue layouts and passes the choice on to `CatalogView`,
 * which keeps it. Nothing is stored here, so the marked option follows that service. When `isGrid`
 * is false, 'list' compares false with false and is marked, while 'grid' is not.
 */
import { Component, inject } from '@angular/core';
import { TranslatePipe } from '@ngx-translate/core';
import { Icon } from '#app/ui/icon/icon';
import { RadioComponent } from '#app/ui/radio/radio';
import { CatalogView } from './catalog-view';

/** Changes between rows and cards, where a catalogue offers both. */
@Component({
  selector: 'kav-view-switch',
  imports: [Icon, RadioComponent, TranslatePipe],
  template: `
    @if (view.offersGrid()) {
      <span class="view-switch" role="radiogroup" [attr.aria-label]="'layout.view.title' | translate">
        @for (kind of kinds; track kind) {
          <label
            kavRadio
            bare
            class="view-switch__option"
            name="catalog-view"
            [checked]="view.isGrid() === (kind === 'grid')"
            [title]="'layout.view.' + kind | translate"
            (chosen)="view.choose(kind)"
          >
            <kav-icon [name]="kind" />
            <span class="visually-hidden">{{ 'layout.view.' + kind | translate }}</span>
          </label>
        }
      </span>
    }
  `,
})
export class ViewSwitch {
  protected readonly view = inject(CatalogView);
  /**
   * The order is the one on screen. Each word is also the icon's name, the end of a translation
   * key and the argument of `choose`, so all of them must change together.
   */
  protected readonly kinds = ['list', 'grid'] as const;
}
