/*
 * Draws one link as a bordered row with an icon, a translated caption and a forward arrow. The
 * host has `display: contents` and so no box of its own, which makes the link itself the item that
 * the parent's layout places.
 */
import { Component, input } from '@angular/core';
import { RouterLink } from '@angular/router';
import { TranslatePipe } from '@ngx-translate/core';
import { Icon } from '#app/ui/icon/icon';

/** A row that leads to another page of the area. */
@Component({
  selector: 'kav-perf-link',
  imports: [Icon, RouterLink, TranslatePipe],
  template: `
    <a [routerLink]="address()">
      <kav-icon [name]="icon()" />
      <span>{{ caption() | translate }}</span>
      <kav-icon modifier="icon--s" name="forward" />
    </a>
  `,
  styles: `
    :host {
      display: contents;
    }
    a {
      display: flex;
      align-items: center;
      gap: var(--space-3);
      min-block-size: 3.5rem;
      padding: var(--space-3) var(--space-4);
      border: 1px solid var(--color-line);
      border-radius: var(--radius-l);
      color: inherit;
      text-decoration: none;
    }
    a:hover {
      background: var(--color-hover);
    }
    span {
      flex: 1;
      font-weight: var(--weight-strong);
    }
  `,
})
export class PageLink {
  /**
   * Given to `routerLink` as it is: with a leading slash it counts from the root, without one from
   * the current route.
   */
  readonly address = input.required<string>();
  readonly icon = input.required<string>();
  /** Translation key. */
  readonly caption = input.required<string>();
}
