/*
 * Puts the failure message and one button into an empty state. It keeps no state and loads nothing
 * itself: a click on the button goes out as tryAgain.
 */
import { Component, output } from '@angular/core';
import { TranslatePipe } from '@ngx-translate/core';
import { ButtonComponent } from '#app/ui/button/button';
import { EmptyState } from '#app/ui/empty-state/empty-state';

/** Stands in the place of products or brands that did not arrive. */
@Component({
  selector: 'kav-listing-failure',
  imports: [ButtonComponent, EmptyState, TranslatePipe],
  template: `
    <kav-empty-state
      text="product-listing.failed.text"
      title="product-listing.failed.title"
      [hasFailed]="true"
    >
      <kav-button
        buttonType="button"
        modifier="rounded common"
        [caption]="'product-listing.failed.button' | translate"
        (kavClick)="tryAgain.emit()"
      />
    </kav-empty-state>
  `,
})
export class ListingFailure {
  /**
   * Carries no value, so whoever listens must know what to ask for again.
   */
  readonly tryAgain = output();
}
