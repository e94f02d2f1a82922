/*
 * Draws a checkbox for each name and one button that ticks or clears them together. The ticked
 * names live in a two-way model shared with the parent, and both handlers replace that array
 * instead of changing it, so the checkboxes and the button's caption follow from it anew.
 */
import { Component, computed, input, model } from '@angular/core';
import { TranslatePipe } from '@ngx-translate/core';
import { ButtonComponent } from '#app/ui/button/button';
import { CheckboxComponent } from '#app/ui/checkbox/checkbox';
import { fileTypeOf } from './stored-files';

/** Lists the names of documents, each to be ticked, or all at once. */
@Component({
  selector: 'kav-paper-choice',
  imports: [ButtonComponent, CheckboxComponent, TranslatePipe],
  template: `
    <kav-button
      buttonType="button"
      modifier="rectangle-large light"
      [caption]="
        'shared.modals.order-document-download.' + (areAllTicked() ? 'deSelect-all' : 'select-all')
          | translate
      "
      [pageName]="pageName()"
      (kavClick)="tickAll()"
    />
    <ul>
      @for (name of names(); track name) {
        <li class="document">
          <kav-checkbox [isChecked]="ticked().includes(name)" (statusChanged)="tick(name, $event)">{{
            shownName()(name)
          }}</kav-checkbox>
          <span class="tag">{{ fileTypeOf(name) }}</span>
        </li>
      }
    </ul>
  `,
  styleUrl: './paper-choice.css',
})
export class PaperChoice {
  readonly names = input.required<readonly string[]>();
  readonly ticked = model.required<readonly string[]>();
  readonly pageName = input('');
  readonly shownName = input((name: string): string => name);

  /**
   * Also true when there are no names, since every() holds for an empty list; the button then
   * offers to deselect.
   */
  protected readonly areAllTicked = computed(() =>
    this.names().every((name) => this.ticked().includes(name)),
  );

  protected tick(name: string, isTicked: boolean): void {
    // The name is taken out first, so ticking it twice doesn't list it twice. A new tick goes to
    // the end.
    const others = this.ticked().filter((other) => other !== name);
    this.ticked.set(isTicked ? [...others, name] : others);
  }

  protected tickAll(): void {
    this.ticked.set(this.areAllTicked() ? [] : this.names());
  }

  /**
   * The template reaches only members of the class, so the imported function is held here.
   */
  protected readonly fileTypeOf = fileTypeOf;
}
