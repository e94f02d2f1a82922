/*
 * Draws a button that leaves the current page, either to the root address or one step back in the
 * history, as `fromHistory` says. The input is read on each click.
 */
import { Location } from '@angular/common';
import { booleanAttribute, Component, inject, input } from '@angular/core';
import { Router } from '@angular/router';
import { TranslatePipe } from '@ngx-translate/core';
import { trackingData } from '#app/ui/bem';
import { Icon } from '#app/ui/icon/icon';

/** Leads back to the home page, or one step back in the browser's history. */
@Component({
  selector: 'kav-back-button',
  imports: [Icon, TranslatePipe],
  template: `
    <button class="back__go-back" type="button" [attr.data-tracking]="tracking" (click)="goBack()">
      <kav-icon modifier="icon--flow" name="back" />
      {{ 'shared.back-button' | translate }}
    </button>
  `,
})
export class BackButton {
  private readonly location = inject(Location);
  private readonly router = inject(Router);

  /**
   * Thanks to the transform the bare attribute is enough: an empty string counts as true, the text
   * 'false' as false. Without it the empty string would be falsy.
   */
  readonly fromHistory = input(false, { transform: booleanAttribute });

  protected readonly tracking = trackingData('icon_click', 'Back Button', 'Header');

  protected goBack(): void {
    // A step back depends on what was visited before, so it can lead out of the application; the
    // root address does not depend on the history.
    if (this.fromHistory()) this.location.back();
    else void this.router.navigateByUrl('/');
  }
}
