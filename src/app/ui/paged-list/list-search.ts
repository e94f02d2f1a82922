import { signal } from '@angular/core';
import { takeUntilDestroyed } from '@angular/core/rxjs-interop';
import { FormControl } from '@angular/forms';
import { debounceTime } from 'rxjs';
import { cleanSearch } from '#app/core/text/string-helpers';

const pause = 300;

/** A field that narrows what is listed already, without asking the server. Its page creates it. */
export class ListSearch {
  readonly control = new FormControl('', { nonNullable: true });
  private readonly typed = signal('');

  /** Empty while nobody searches. */
  readonly text = this.typed.asReadonly();

  constructor() {
    this.control.valueChanges
      .pipe(debounceTime(pause), takeUntilDestroyed())
      // Not what was typed then: the field may have been cleared since.
      .subscribe(() => this.typed.set(cleanSearch(this.control.value)));
  }

  clear(): void {
    this.control.setValue('', { emitEvent: false });
    this.typed.set('');
  }
}
