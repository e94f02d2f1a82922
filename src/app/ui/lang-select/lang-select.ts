/*
 * Offers the store's available languages in a select and passes the choice to `LanguageSwitch`.
 * The select writes the choice into `shown` at once, while the store keeps the language that is
 * really in use. When the change has ended, `shown` is brought back in line with the store.
 */
import { booleanAttribute, Component, computed, inject, input, linkedSignal } from '@angular/core';
import { Store } from '@ngrx/store';
import { TranslatePipe } from '@ngx-translate/core';
import type { Language } from '#app/api/settings/types';
import { LanguageSwitch } from '#app/core/language/language-switch';
import { selectAvailableLanguages, selectCurrentLanguage } from '#app/core/settings/selectors';
import { trackingData } from '#app/ui/bem';
import { SelectComponent } from '#app/ui/select/select';

/** Lets the user choose the language. On the profile page it reloads the page, so that all of it changes. */
@Component({
  selector: 'lang-select',
  imports: [SelectComponent, TranslatePipe],
  template: `
    <kav-select
      hideLabel
      [disabled]="disabled()"
      [items]="languages()"
      [label]="'ui.lang-select.label' | translate"
      [modifier]="modifier()"
      [(selected)]="shown"
      (optSelect)="langSelect($event)"
    />
  `,
  host: { '[attr.data-tracking]': 'tracking()' },
})
export class LangSelectComponent {
  private readonly languageSwitch = inject(LanguageSwitch);
  private readonly store = inject(Store);

  readonly modifier = input('lang');
  readonly disabled = input(false, { transform: booleanAttribute });
  readonly reloadLocation = input(false, { transform: booleanAttribute });
  readonly pageName = input('');

  protected readonly languages = this.store.selectSignal(selectAvailableLanguages);
  protected readonly current = this.store.selectSignal(selectCurrentLanguage);
  /**
   * Writable, so the choice shows before its texts have loaded, yet it starts again from `current`
   * whenever that changes.
   */
  protected readonly shown = linkedSignal(() => this.current());
  /**
   * Names the language in use, not the one just chosen, and an empty name while there is none.
   */
  protected readonly tracking = computed(() =>
    trackingData('button_click', this.current()?.name ?? '', this.pageName()),
  );

  /**
   * By the end `current` is the new language if the change took effect and the former one if not,
   * so one assignment serves both cases.
   */
  protected async langSelect(language: Language): Promise<void> {
    await this.languageSwitch.changeTo(language, { reload: this.reloadLocation() });
    // One whose texts did not come is not in use.
    this.shown.set(this.current());
  }
}
