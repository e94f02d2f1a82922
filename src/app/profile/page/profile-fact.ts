import { Component, input } from '@angular/core';
import { TranslatePipe } from '@ngx-translate/core';

/** What the account says of its user, below its name. */
@Component({
  selector: 'kav-profile-fact',
  imports: [TranslatePipe],
  template: `
    <span class="name">{{ name() | translate }} <ng-content select="kav-support-hint" /></span>
    <b><ng-content /></b>
  `,
  styles: `
    :host {
      display: block;
      overflow-wrap: anywhere;
    }
    .name {
      display: flex;
      align-items: center;
      gap: var(--space-1);
      color: var(--color-text-quiet);
      font-size: var(--text-s);
    }
  `,
})
export class ProfileFact {
  /** A translation key. */
  readonly name = input.required<string>();
}
