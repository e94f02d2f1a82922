/*
 * Wraps a search field in a form of its own, so that Enter and the button take the same path to
 * the parent.
 */
import { Component, input, output } from '@angular/core';
import { FormControl, ReactiveFormsModule } from '@angular/forms';
import { TranslatePipe } from '@ngx-translate/core';
import { Icon } from '#app/ui/icon/icon';
import { InputComponent } from '#app/ui/input/input';

/** A search that the server answers: it begins with Enter or the button, not while typing. */
@Component({
  selector: 'kav-submitted-search',
  imports: [Icon, InputComponent, ReactiveFormsModule, TranslatePipe],
  template: `
    <form role="search" (submit)="submit($event)">
      <kav-input inputmode="search" [formControl]="control()" [placeholder]="placeholder() | translate">
        <button class="input__icon-b" type="submit" [attr.aria-label]="placeholder() | translate">
          <kav-icon name="search" />
        </button>
      </kav-input>
    </form>
  `,
})
export class SubmittedSearch {
  /**
   * Belongs to the parent, which reads the text from it when asked fires, as the event carries
   * none.
   */
  readonly control = input.required<FormControl<string>>();
  /** A translation key. */
  readonly placeholder = input.required<string>();
  readonly asked = output();

  protected submit(event: Event): void {
    // Without this the browser would send the form itself and reload the page. An empty text is
    // passed on like any other.
    event.preventDefault();
    this.asked.emit();
  }
}
