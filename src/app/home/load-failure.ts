/*
 * Shows a failure message with a single button and hands each click on to the parent as an event.
 * It loads nothing itself, so the parent has to listen and repeat the request.
 */
import { Component, output } from '@angular/core';
import { TranslatePipe } from '@ngx-translate/core';
import { ButtonComponent } from '#app/ui/button/button';
import { EmptyState } from '#app/ui/empty-state/empty-state';

/** Stands in the place of offers or news that did not arrive. */
@Component({
  selector: 'kav-home-load-failure',
  imports: [ButtonComponent, EmptyState, TranslatePipe],
  template: `
    <kav-empty-state title="shared.errors.request-failed" [hasFailed]="true">
      <kav-button
        buttonType="button"
        modifier="rounded common"
        [caption]="'home.try-again' | translate"
        (kavClick)="tryAgain.emit()"
      />
    </kav-empty-state>
  `,
})
export class LoadFailure {
  readonly tryAgain = output();
}
