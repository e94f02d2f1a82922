/*
 * Loads the questions on creation and shows those of one language as accordion entries. The loaded
 * items and the current language are both signals that the entry list is computed from, so a
 * change of language picks other entries without a new request. The load can be run again after a
 * failure.
 */
import { booleanAttribute, Component, computed, DestroyRef, inject, input, signal } from '@angular/core';
import { takeUntilDestroyed } from '@angular/core/rxjs-interop';
import { Store } from '@ngrx/store';
import { TranslatePipe } from '@ngx-translate/core';
import type { FaqItem } from '#app/api/faq/types';
import { inLanguage } from '#app/core/language/in-language';
import { selectCurrentLanguageCode } from '#app/core/settings/selectors';
import { AccordionComponent } from '#app/ui/accordion/accordion';
import { FailedLoad } from '#app/ui/empty-state/failed-load';
import { Questions } from './questions';

/** Frequently asked questions in the user's language. */
@Component({
  selector: 'kav-faq',
  imports: [AccordionComponent, FailedLoad, TranslatePipe],
  templateUrl: './faq.html',
})
export class Faq {
  private readonly destroyRef = inject(DestroyRef);
  private readonly questions = inject(Questions);
  private readonly language = inject(Store).selectSignal(selectCurrentLanguageCode);
  private readonly faqItems = signal<FaqItem[] | null>(null);

  readonly showMoreIsActive = input(true, { transform: booleanAttribute });

  protected readonly hasFailed = signal(false);
  protected readonly accordionItems = computed(() => {
    const items = this.faqItems();
    // The language of the item that inLanguage picks decides for the whole list, so the entries
    // never mix two languages. Until the items arrive, the entry list is undefined and not empty.
    const written = inLanguage(items ?? [], this.language())?.language;
    return items
      ?.filter(({ language }) => language === written)
      .map(({ question, answer }) => ({ title: question, description: answer }));
  });

  constructor() {
    this.load();
  }

  protected load(): void {
    // Clears the failure before the new try. Items of an earlier load stay if this one fails.
    this.hasFailed.set(false);
    this.questions
      .load()
      .pipe(takeUntilDestroyed(this.destroyRef))
      .subscribe({ next: (items) => this.faqItems.set(items), error: () => this.hasFailed.set(true) });
  }
}
