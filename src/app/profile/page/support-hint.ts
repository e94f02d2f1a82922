/*
 * Renders a tooltip with an explanation and links to write to or call the support, taken from the
 * settings in the store. Where the settings name neither an address nor a number, nothing is
 * rendered. Both are signals, so the hint follows when settings arrive later.
 */
import { Component, inject, input } from '@angular/core';
import { Store } from '@ngrx/store';
import { TranslatePipe } from '@ngx-translate/core';
import { selectSupportEmail, selectSupportPhone } from '#app/core/settings/selectors';
import { Icon } from '#app/ui/icon/icon';
import { TooltipComponent } from '#app/ui/tooltip/tooltip';

/** Says whom to ask for a change that users cannot make themselves. */
@Component({
  selector: 'kav-support-hint',
  imports: [Icon, TooltipComponent, TranslatePipe],
  template: `
    @if (email() || phone()) {
      <kav-tooltip [clickable]="true" [pageName]="pageName()">
        {{ text() | translate }}
        @if (email(); as email) {
          <a [href]="'mailto:' + email"><kav-icon modifier="icon--s" name="email" /> {{ email }}</a>
        }
        @if (phone(); as phone) {
          <a [href]="'tel:' + phone">
            <kav-icon modifier="icon--s" name="phone" /> <bdi dir="ltr">{{ phone }}</bdi>
          </a>
        }
      </kav-tooltip>
    }
  `,
  styles: `
    :host {
      position: relative;
      z-index: 1;
    }
    a {
      display: flex;
      align-items: center;
      gap: var(--space-2);
      min-block-size: var(--control-s);
    }
  `,
})
export class SupportHint {
  private readonly store = inject(Store);

  /** A translation key. */
  readonly text = input.required<string>();
  /**
   * Optional, unlike `text`, and handed to the tooltip as it is.
   */
  readonly pageName = input('');

  /**
   * Condition and link target at once: the template drops a link whose value is empty, so no bare
   * `mailto:` or `tel:` appears.
   */
  protected readonly email = this.store.selectSignal(selectSupportEmail);
  protected readonly phone = this.store.selectSignal(selectSupportPhone);
}
