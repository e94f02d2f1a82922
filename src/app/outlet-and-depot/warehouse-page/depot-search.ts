import { Component, input, output, signal } from '@angular/core';
import { TranslatePipe } from '@ngx-translate/core';
import { Icon } from '#app/ui/icon/icon';

@Component({
  selector: 'kav-warehouse-search',
  imports: [Icon, TranslatePipe],
  template: `
    <form
      class="distributors__search"
      role="search"
      (submit)="$event.preventDefault(); searched.emit(text())"
    >
      <span class="input__wrapper">
        <button
          class="input__icon-b"
          type="submit"
          [attr.aria-label]="'account.distr-selection.search-placeholder' | translate"
        >
          <kav-icon modifier="icon--s" name="search" />
        </button>
        <input
          #field
          autocomplete="off"
          autocorrect="off"
          class="input__field"
          enterkeyhint="search"
          list="distributor-names"
          [attr.aria-label]="'account.distr-selection.search-placeholder' | translate"
          [placeholder]="'account.distr-selection.search-placeholder' | translate"
          [value]="text()"
          (input)="type(field.value)"
        />
        @if (text()) {
          <button
            class="button button--no-border button--icon-only"
            type="button"
            [attr.aria-label]="'account.distr-selection.show-all' | translate"
            (click)="type('')"
          >
            <kav-icon name="close" />
          </button>
        }
      </span>
      <datalist id="distributor-names">
        @for (name of names(); track $index) {
          <option [value]="name"></option>
        }
      </datalist>
    </form>
  `,
  styles: `
    .distributors__search {
      margin-block-end: var(--space-4);
    }
    .input__field {
      padding-inline-start: 0;
    }
    .distributors__search ::-webkit-calendar-picker-indicator {
      display: none !important;
    }
  `,
})
export class DepotSearch {
  readonly names = input.required<readonly string[]>();
  /** Empty for the whole list. */
  readonly searched = output<string>();

  protected readonly text = signal('');

  /** Enter searches; so does a suggestion, and an emptied field shows the whole list again. */
  protected type(text: string): void {
    this.text.set(text);
    if (!text || this.names().includes(text)) this.searched.emit(text);
  }
}
