import {
  Component,
  computed,
  ElementRef,
  inject,
  input,
  linkedSignal,
  output,
  signal,
  viewChild,
} from '@angular/core';
import { TranslatePipe } from '@ngx-translate/core';
import { AppInsightsService, TelemetryEventName } from '#app/core/analytics/index';
import { trackingData } from '#app/ui/bem';
import { Icon } from '#app/ui/icon/icon';
import { MarkedText } from '#app/ui/marked-text/marked-text';
import { uniqueId } from '#app/ui/unique-id';
import { Suggestions } from './suggestions';

/**
 * Says what the list shows, and looks for something else in the catalogue. The page runs the search. Controls
 * between its tags stand beside it. Narrow screens show the field when it is asked for.
 */
@Component({
  selector: 'kav-search',
  imports: [Icon, MarkedText, TranslatePipe],
  templateUrl: './search-box.html',
  styleUrl: './search-box.css',
  providers: [Suggestions],
})
export class SearchBox {
  private readonly appInsightsService = inject(AppInsightsService);
  private readonly suggestions = inject(Suggestions);
  private readonly field = viewChild.required<ElementRef<HTMLInputElement>>('field');

  /** What the page looks for now. */
  readonly model = input('');
  readonly searchedItemsCount = input<number>();
  /** For a page that has all its products itself; else the server suggests names. */
  readonly suggest = input<(text: string) => readonly string[]>();
  /** The text to look for; an empty one ends the search. */
  readonly setSearchValue = output<string>();

  protected readonly listId = uniqueId('suggestions');
  protected readonly tracking = (interaction: string, text: string) => trackingData(interaction, text, 'PLP');
  protected readonly text = linkedSignal(() => this.model());
  protected readonly isOpen = signal(false);
  private readonly isTyping = signal(false);
  protected readonly shown = computed(() => (this.isTyping() ? this.suggestions.list() : []));
  /** The suggestion that the arrow keys have reached; -1 for none. */
  protected readonly marked = linkedSignal({ source: this.shown, computation: () => -1 });

  protected type(text: string): void {
    this.text.set(text);
    this.isTyping.set(true);
    this.suggestions.lookFor(text.trim(), this.suggest());
  }

  protected mark(event: Event, step: 1 | -1): void {
    const count = this.shown().length;
    if (!count) return;
    event.preventDefault();
    // Before the first and behind the last one stands the field itself.
    this.marked.update((at) => ((at + 1 + step + count + 1) % (count + 1)) - 1);
  }

  protected closeSuggestions(): void {
    this.isTyping.set(false);
  }

  protected setSuggestionValue(suggestion: string): void {
    this.text.set(suggestion);
    this.finish(suggestion);
  }

  protected onSubmit(): void {
    const suggestion = this.shown()[this.marked()];
    if (suggestion) return this.setSuggestionValue(suggestion);
    const keyword = this.text().trim();
    this.finish(keyword);
    this.appInsightsService.trackEvent(TelemetryEventName.SearchKeyword, { keyword });
  }

  protected open(): void {
    this.isOpen.set(true);
    setTimeout(() => this.field().nativeElement.focus());
  }

  /** Gives up the search, too. Who has not searched keeps what the page lists. */
  protected close(): void {
    this.text.set('');
    if (this.model()) this.finish('');
    else this.fold();
  }

  private finish(keyword: string): void {
    this.fold();
    this.setSearchValue.emit(keyword);
  }

  private fold(): void {
    this.closeSuggestions();
    this.isOpen.set(false);
  }
}
