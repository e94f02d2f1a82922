import {
  afterNextRender,
  Component,
  computed,
  ElementRef,
  inject,
  Injector,
  input,
  output,
  signal,
  viewChild,
  ViewEncapsulation,
} from '@angular/core';
import { TranslatePipe } from '@ngx-translate/core';
import { searchFor } from '#app/core/text/string-helpers';
import { withModifiers } from '#app/ui/bem';
import { ClickOutside } from '#app/ui/click-outside/click-outside';
import { Icon } from '#app/ui/icon/icon';
import { ListPart, LongList, partsOf } from '#app/ui/long-list/long-list';
import { ScreenDimensionService } from '#app/ui/screen/screen-dimension-service';

export interface PickerChoice {
  id: string;
  name: string;
  /** Found by the search, but not shown. */
  code?: string;
  detail?: string;
}

const shortestSearch = 3;

/** Names who is ordering or who delivers, and opens into a searchable list where there is a choice. */
@Component({
  selector: 'kav-context-picker',
  imports: [ClickOutside, Icon, ListPart, LongList, TranslatePipe],
  templateUrl: './context-picker.html',
  styleUrl: './context-picker.css',
  encapsulation: ViewEncapsulation.None,
  host: { '(keydown.escape)': 'close()', '(focusout)': 'closeWhenLeft($event)' },
})
export class ContextPicker {
  private readonly injector = inject(Injector);
  private readonly isWide = inject(ScreenDimensionService).upLg;
  private readonly opener = viewChild.required<ElementRef<HTMLElement>>('opener');
  private readonly searchField = viewChild<ElementRef<HTMLElement>>('searchField');

  readonly block = input.required<'outlets' | 'w-select'>();
  readonly modifier = input('');
  readonly icon = input<string>();
  readonly currentId = input<string>();
  readonly currentName = input<string>();
  /** Below the name, which may be too long for both. */
  readonly currentDetail = input<string>();
  readonly choices = input.required<readonly PickerChoice[]>();
  /** Translation keys. */
  readonly caption = input<string>();
  readonly placeholder = input.required<string>();
  readonly notFound = input.required<string>();
  readonly tracking = input<string>();
  readonly choose = output<string>();

  protected readonly isOpen = signal(false);
  protected readonly searchText = signal('');
  protected readonly hasChoice = computed(() => this.choices().length > 1);
  protected readonly classes = computed(() =>
    withModifiers(this.block(), this.modifier(), { opened: this.isOpen() }),
  );
  protected readonly found = computed(() => {
    const text = this.searchText().trim();
    if (text.length < shortestSearch) return this.choices();
    const isFound = searchFor(text);
    return this.choices().filter(({ name, code = '', detail = '' }) =>
      isFound(`${name}::${code}::${detail}`),
    );
  });
  /** A chain may have thousands of outlets. */
  protected readonly portions = computed(() => partsOf(this.found()));

  protected part(name: string): string {
    return `${this.block()}__${name}`;
  }

  protected toggle(): void {
    if (!this.hasChoice()) return;
    this.isOpen.update((isOpen) => !isOpen);
    this.searchText.set('');
    // On a phone the keyboard would cover the list.
    if (this.isOpen() && this.isWide()) {
      afterNextRender(() => this.searchField()?.nativeElement.focus(), { injector: this.injector });
    }
  }

  /** The choice has failed, and the user may want to make it again. */
  reopen(): void {
    this.isOpen.set(true);
  }

  protected close(): void {
    if (!this.isOpen()) return;
    this.isOpen.set(false);
    this.opener().nativeElement.focus();
  }

  protected closeWhenLeft({ currentTarget, relatedTarget }: FocusEvent): void {
    const [picker, next] = [currentTarget as Node, relatedTarget as Node | null];
    // For a pressed button, Safari puts the focus on what lies around it, at times on the whole page.
    if (next && !picker.contains(next) && !next.contains(picker)) this.isOpen.set(false);
  }

  protected pick(id: string): void {
    // The second click of a double click.
    if (!this.isOpen()) return;
    this.close();
    if (id !== this.currentId()) this.choose.emit(id);
  }
}
