import { Component, computed, input } from '@angular/core';
import { toObservable, toSignal } from '@angular/core/rxjs-interop';
import { FormGroup } from '@angular/forms';
import { TranslatePipe } from '@ngx-translate/core';
import { startWith, switchMap } from 'rxjs';
import { injectTexts } from '#app/core/language/texts';

/** Names, above a button that is still grey, the fields of a begun form that hold it back. */
@Component({
  selector: 'kav-missing-fields',
  imports: [TranslatePipe],
  template: `
    @if (missing().length) {
      <p>{{ 'registration.missing-fields' | translate: { fields: missing() } }}</p>
    }
  `,
  styles: `
    p {
      color: var(--color-text-quiet);
      font-size: var(--text-s);
    }
  `,
})
export class MissingFields {
  private readonly textOf = injectTexts();

  readonly form = input.required<FormGroup>();
  /** The translation keys of the captions, by the name of the control. Nobody can do anything about others. */
  readonly captions = input.required<Record<string, string>>();

  private readonly changes = toSignal(
    toObservable(this.form).pipe(switchMap(({ events }) => events.pipe(startWith(null)))),
    { equal: () => false },
  );
  protected readonly missing = computed(() => {
    this.changes();
    const { controls, dirty } = this.form();
    const wrong = Object.entries(this.captions()).filter(([name]) => controls[name]?.invalid);
    return dirty ? wrong.map(([, caption]) => this.textOf(caption)) : [];
  });
}
