/*
 * Draws a head with icon, title and description above projected content. The parent owns the fold:
 * a click only emits, and nothing moves until `isExpanded` comes back changed. The body is hidden,
 * not removed, so the controls in it live on. A support hint is projected beside the toggle
 * button, not into it, so a click on the hint does not fold the section.
 */
import { Component, input, output } from '@angular/core';
import { TranslatePipe } from '@ngx-translate/core';
import { trackingData } from '#app/ui/bem';
import { Icon } from '#app/ui/icon/icon';
import { NoTooltip } from '#app/ui/no-tooltip';

/** A part of the profile that unfolds at a click on its head. What was typed stays while it is folded. */
@Component({
  selector: 'kav-profile-section',
  hostDirectives: [NoTooltip],
  imports: [Icon, TranslatePipe],
  template: `
    <header class="squeezebox__head">
      <kav-icon [name]="icon()" />
      <div class="squeezebox__text">
        <h2>
          <button
            class="squeezebox__toggle"
            type="button"
            [attr.aria-expanded]="isExpanded()"
            [attr.data-tracking]="tracking"
            (click)="toggleExpand.emit()"
          >
            {{ title() | translate }}
          </button>
          <ng-content select="kav-support-hint" />
        </h2>
        <p>{{ description() | translate }}</p>
      </div>
      <span class="squeezebox__arrow"><kav-icon name="arrow-down" /></span>
    </header>
    <div class="squeezebox__body" [hidden]="!isExpanded()"><ng-content /></div>
  `,
  styleUrl: './profile-section.css',
  host: { class: 'panel squeezebox', '[class.squeezebox--opened]': 'isExpanded()' },
})
export class ProfileSection {
  readonly icon = input.required<string>();
  /** Translation keys. */
  readonly title = input.required<string>();
  readonly description = input.required<string>();
  /**
   * Drives the hidden body, `aria-expanded` and the class on the host together, so they cannot
   * disagree.
   */
  readonly isExpanded = input.required<boolean>();
  readonly toggleExpand = output();

  protected readonly tracking = trackingData('icon_click', 'Arrow Icon', 'Contact');
}
