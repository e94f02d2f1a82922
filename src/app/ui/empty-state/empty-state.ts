import { Component, input } from '@angular/core';
import { TranslatePipe } from '@ngx-translate/core';
import { Icon } from '#app/ui/icon/icon';
import { NoTooltip } from '#app/ui/no-tooltip';
import { SvgPathPipe } from '#app/ui/pipes/asset-paths';

/** Where there is nothing to list, or nothing arrived. The way on, a button or a link, stands between its tags. */
@Component({
  selector: 'kav-empty-state',
  hostDirectives: [NoTooltip],
  imports: [Icon, SvgPathPipe, TranslatePipe],
  template: `
    <div [attr.role]="hasFailed() ? 'alert' : null" [class]="block()">
      @if (hasFailed()) {
        <span class="error-state__icon"><kav-icon modifier="icon--l" name="error" /></span>
      } @else if (image()) {
        <img alt="" class="empty-state__image" [src]="image() | svgPath" />
      }
      <h2 [class]="block() + '__title'">{{ title() | translate }}</h2>
      @if (text(); as text) {
        <p [class]="block() + '__text'">{{ text | translate }}</p>
      }
      @if (advice(); as text) {
        <p [class]="block() + '__text'">{{ text | translate }}</p>
      }
      <div [class]="block() + '__action'"><ng-content /></div>
    </div>
  `,
})
export class EmptyState {
  /** Translation keys. */
  readonly title = input.required<string>();
  readonly text = input<string>();
  readonly advice = input<string | null>(null);
  /** A file of the pictures, such as "not-found.svg". */
  readonly image = input('');
  readonly hasFailed = input(false);

  protected readonly block = () => (this.hasFailed() ? 'error-state' : 'empty-state');
}
