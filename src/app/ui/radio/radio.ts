import { booleanAttribute, Component, ElementRef, input, output, viewChild } from '@angular/core';

/**
 * One of several things to choose, on the label that holds its words: those with the same `name` exclude one
 * another. Another class gives it another look (`option-card`), and `bare` takes away the mark.
 */
@Component({
  selector: 'label[kavRadio]',
  template: `
    <input
      #box
      type="radio"
      [checked]="checked()"
      [disabled]="disabled()"
      [name]="name()"
      (change)="chosen.emit()"
      (click)="noteSecondClick()"
    />
    @if (!bare()) {
      <span class="radio__indicator"></span>
    }
    <ng-content />
  `,
  host: { '[class.radio--disabled]': 'disabled()' },
})
export class RadioComponent {
  readonly name = input.required<string>();
  readonly checked = input(false);
  readonly disabled = input(false, { transform: booleanAttribute });
  readonly bare = input(false, { transform: booleanAttribute });
  readonly chosen = output();
  /** For a choice that can be taken back. */
  readonly chosenAgain = output();

  private readonly box = viewChild.required<ElementRef<HTMLInputElement>>('box');

  protected noteSecondClick(): void {
    if (this.checked()) this.chosenAgain.emit();
  }

  /** The browser ticks at once. Where a choice may be refused, all of the group show again what holds. */
  restore(): void {
    this.box().nativeElement.checked = this.checked();
  }
}
