import { ListKeyManager } from '@angular/cdk/a11y';
import { NgTemplateOutlet } from '@angular/common';
import {
  afterRenderEffect,
  booleanAttribute,
  Component,
  computed,
  ElementRef,
  inject,
  Injector,
  input,
  model,
  numberAttribute,
  OnDestroy,
  output,
  signal,
  viewChild,
} from '@angular/core';
import { withModifiers } from '#app/ui/bem';
import { floatAt } from '#app/ui/float/float-at';
import { ControlValueAccessorBase, provideValueAccessor } from '#app/ui/forms/control-value-accessor';
import { Icon } from '#app/ui/icon/icon';
import { uniqueId } from '#app/ui/unique-id';

/**
 * Every drop-down. Give it `items` (texts, or records with a name) and either `selected` with `optSelect` or a
 * form control. Small touch devices choose with their own picker.
 *
 * Two variants only report: `isPlatformSelector` (a list with radio marks) and `isNavbarStyle` (a row of two or
 * three) emit `platformSelect`, and the screen answers with a new `selected`.
 */
@Component({
  selector: 'kav-select',
  imports: [Icon, NgTemplateOutlet],
  templateUrl: './select.html',
  providers: [provideValueAccessor(() => SelectComponent)],
})
export class SelectComponent<Item extends string | object>
  extends ControlValueAccessorBase<Item>
  implements OnDestroy
{
  private readonly element = inject<ElementRef<HTMLElement>>(ElementRef).nativeElement;
  private readonly field = viewChild<ElementRef<HTMLElement>>('field');
  private readonly list = viewChild<ElementRef<HTMLElement>>('list');

  readonly items = input<readonly Item[]>();
  readonly selected = model<Item | null>();
  /** Names the field. Hide it where the place says enough, as in a product row. */
  readonly label = input<string>();
  readonly hideLabel = input(false, { transform: booleanAttribute });
  readonly placeholder = input<string>();
  /** Small print under the chosen item. */
  readonly caption = input<string>();
  /** "lang", "option" (small, in a product), "performance", "reg", "in-stock", "out-of-stock". */
  readonly modifier = input<string>();
  readonly maxValueLength = input(0, { transform: numberAttribute });
  /** The field of the items that holds their text, where it isn't `name`. */
  readonly optionalLabel = input<string>();
  readonly hideDropDown = input(false, { transform: booleanAttribute });
  readonly isAdvancedFilter = input(false, { transform: booleanAttribute });
  readonly scrollNeeded = input(false, { transform: booleanAttribute });
  readonly isPlatformSelector = input(false, { transform: booleanAttribute });
  readonly isNavbarStyle = input(false, { transform: booleanAttribute });

  readonly optSelect = output<Item>();
  readonly platformSelect = output<Item>();

  protected readonly fieldId = uniqueId('select');
  protected readonly isTouchDevice =
    window.innerWidth < 1024 && ('ontouchstart' in window || navigator.maxTouchPoints > 0);
  protected readonly isDropdownOpened = signal(false);

  protected readonly options = computed(() =>
    (this.items() ?? []).map((item) => {
      const label = this.labelOf(item);
      return { item, label, isSelected: this.isSelected(item), getLabel: () => label };
    }),
  );
  /** Where the arrow keys and the typed letters have led. */
  protected readonly keys = new ListKeyManager(this.options, inject(Injector))
    .withHomeAndEnd()
    .withTypeAhead();

  protected readonly shownText = computed(() => {
    const selected = this.selected();
    if (!selected) return this.placeholder() ?? '';
    const label = this.labelOf(selected);
    const longest = this.maxValueLength();
    return longest && label.length > longest ? `${label.slice(0, longest)}...` : label;
  });
  protected readonly classes = computed(() =>
    withModifiers('select', this.modifier(), {
      opened: this.isDropdownOpened(),
      withCaption: Boolean(this.caption()),
      disabled: this.isDisabled(),
      readonly: this.hideDropDown(),
      filter: this.isAdvancedFilter(),
    }),
  );

  constructor() {
    super();
    afterRenderEffect((onCleanup) => {
      const [field, list] = [this.field(), this.list()];
      if (!field || !list) return;
      onCleanup(floatAt(field.nativeElement, list.nativeElement, { side: 'below', align: 'start' }));
    });
    afterRenderEffect(() => {
      const reached = this.isDropdownOpened() && this.keys.activeItemIndex;
      if (typeof reached !== 'number') return;
      const option = this.element.querySelectorAll('[role=option]')[reached];
      option?.scrollIntoView({ block: 'nearest' });
    });
  }

  ngOnDestroy(): void {
    this.keys.destroy();
  }

  /** An empty value, as after a reset, leaves the last choice on screen. */
  override writeValue(value: Item | null | undefined): void {
    super.writeValue(value);
    if (value) this.selected.set(value);
  }

  /** Enter and Space arrive as clicks too. On an open list they take the item that the arrow keys have reached. */
  protected toggleDropdown(event: MouseEvent): void {
    // Not every browser gives the focus to a button that is clicked, and the list closes when the field loses it.
    this.field()?.nativeElement.focus();
    const reached = this.options()[this.keys.activeItemIndex ?? -1];
    if (!this.isDropdownOpened()) this.open();
    else if (event.detail === 0 && reached) this.selectHandle(reached.item);
    else this.close();
  }

  protected onKeydown(event: KeyboardEvent): void {
    const { key } = event;
    if (event.ctrlKey || event.metaKey || ['Enter', ' ', 'Tab', 'Shift'].includes(key)) return;
    if (key === 'Escape') {
      // A dialog around this field stays open.
      if (this.isDropdownOpened()) event.stopPropagation();
      this.close();
    } else if (this.isDropdownOpened() || key.length === 1) {
      this.open();
      this.keys.onKeydown(event);
    } else if (key.startsWith('Arrow')) {
      event.preventDefault();
      this.open();
    }
  }

  protected close(): void {
    this.isDropdownOpened.set(false);
  }

  protected selectHandle(item: Item): void {
    this.close();
    if (this.isPlatformSelector()) {
      this.platformSelect.emit(item);
      return;
    }
    this.optSelect.emit(item);
    this.selected.set(item);
    this.value = item;
  }

  /** The device's own picker answers with the item's place in the list. */
  protected selectByIndex(index: string): void {
    const option = this.options()[Number(index)];
    if (option) this.selectHandle(option.item);
  }

  protected optionId(index: number | null): string | null {
    return index === null || index < 0 ? null : `${this.fieldId}-option-${index}`;
  }

  private open(): void {
    if (this.isDropdownOpened()) return;
    this.keys.updateActiveItem(this.options().findIndex((option) => option.isSelected));
    this.isDropdownOpened.set(true);
  }

  private labelOf(item: Item): string {
    if (typeof item === 'string') return item;
    const fields = item as Record<string, unknown>;
    return String(fields[this.optionalLabel() ?? 'name'] || fields['name'] || '');
  }

  private isSelected(item: Item): boolean {
    const selected = this.selected();
    if (!selected) return false;
    const value = valueOf(item);
    return value ? value === valueOf(selected) : item === selected;
  }
}

const valueOf = (item: string | object): unknown => (item as { value?: unknown }).value;
