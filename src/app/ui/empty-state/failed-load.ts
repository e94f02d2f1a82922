/*
 * Puts a retry button into the failed form of the empty state. A press and the returning network
 * end in the same output, so the parent needs one handler to load again; nothing is loaded here.
 * The subscription lasts as long as the component.
 */
import { Component, inject, input, output } from '@angular/core';
import { takeUntilDestroyed } from '@angular/core/rxjs-interop';
import { TranslatePipe } from '@ngx-translate/core';
import { ServerContact } from '#app/core/http/server-contact';
import { ButtonComponent } from '#app/ui/button/button';
import { NoTooltip } from '#app/ui/no-tooltip';
import { EmptyState } from './empty-state';

/** Stands in the place of what did not arrive. It is asked for again at a press, and once the network is back. */
@Component({
  selector: 'kav-failed-load',
  hostDirectives: [NoTooltip],
  imports: [ButtonComponent, EmptyState, TranslatePipe],
  template: `
    <kav-empty-state [advice]="advice" [hasFailed]="true" [text]="text()" [title]="title()">
      <kav-button
        buttonType="button"
        modifier="rounded common"
        [caption]="'ui.try-again' | translate"
        [pageName]="pageName()"
        (kavClick)="tryAgain.emit()"
      />
    </kav-empty-state>
  `,
})
export class FailedLoad {
  /** Translation keys. */
  readonly title = input('shared.errors.request-failed');
  readonly text = input<string>();
  readonly pageName = input('');

  readonly tryAgain = output();

  private readonly contact = inject(ServerContact);
  /**
   * Read once at creation, so the advice does not change while the message stands. The contact has
   * to be injected above it, as fields are set in order.
   */
  protected readonly advice = this.contact.isLost ? 'ui.check-connection' : null;

  constructor() {
    // Without an argument, takeUntilDestroyed needs an injection context, which the constructor
    // provides.
    this.contact.networkReturned.pipe(takeUntilDestroyed()).subscribe(() => this.tryAgain.emit());
  }
}
